import { page } from './page.ts';

// An automation host takes pictures of the course, and the title would stand in them.
if (page.autoGreblin && page.vInterfaceObject) {
  const overlay = document.querySelector<HTMLElement>('.mobile-load-title-overlay');
  if (overlay) overlay.style.display = 'none';
}
