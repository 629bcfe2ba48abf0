import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';

/** Milliseconds between the moving of the field and its showing. */
const SLIDE = 60;

/** Opens and closes the search field at the top of the menu, in steps that follow each other. */
export class SearchDrawer {
  /** The learner wants it. */
  private isWanted = false;
  private isOpen = false;
  private hasResults = false;
  /** The field loses the focus to its own button. */
  private isPressed = false;
  private nextStep?: ReturnType<typeof setTimeout>;

  /** `activeTab` tells the name of the tab chosen last. */
  constructor(private readonly activeTab: () => string | undefined) {}

  open(): void {
    if (!this.isWanted) this.toggle();
    else if (this.isOpen) focusField();
  }

  keepThroughPress(): void {
    if (document.activeElement?.classList.contains('search-input-element')) this.isPressed = true;
  }

  onResults(): void {
    this.hasResults = true;
  }

  onCleared(): void {
    this.hasResults = false;
  }

  onBlur(): void {
    if (this.isPressed) {
      this.isPressed = false;
      focusField();
    } else if (this.isWanted && !this.hasResults) this.toggle();
  }

  private toggle(): void {
    const isOpening = !this.isWanted;
    const isOnMenu = (this.activeTab() ?? 'outline') === 'outline';
    // What waits behind another tab stays as it is.
    if (!isOpening && !isOnMenu) return;
    this.isWanted = isOpening;
    // The focus may have moved on before the field shows. It must not come back.
    clearTimeout(this.nextStep);
    if (isOpening) this.slideOpen();
    else this.slideShut();
  }

  private slideOpen(): void {
    document.body.classList.add('search-expanded');
    this.isOpen = true;
    this.nextStep = setTimeout(() => {
      footer()?.style.setProperty('opacity', '1');
      focusField();
      pubSub.trigger(events.sidebar.SHOW_SEARCH);
    }, SLIDE);
  }

  private slideShut(): void {
    footer()?.style.setProperty('opacity', '0');
    this.nextStep = setTimeout(() => {
      document.body.classList.remove('search-expanded');
      this.isOpen = false;
      pubSub.trigger(events.sidebar.HIDE_SEARCH);
    }, SLIDE);
  }
}

const footer = () => document.querySelector<HTMLElement>('.area-secondary .panel-footer');

function focusField(): void {
  document.querySelector<HTMLElement>('.area-secondary .search-input input')?.focus();
}
