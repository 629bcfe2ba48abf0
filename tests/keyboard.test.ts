/*
 * Drives the player by keys, script events, mouse and touch, and checks where the focus goes, what
 * is announced there and whether the drawn focus frame follows. Most tests open one slide, walk to
 * an object by its accessible name and then act on whatever has the focus. Some change the slide's
 * data beforehand, to give it triggers or sizes that it lacks. A walk with Tab and a focus set by
 * script are kept apart on purpose, since screen readers move the focus without any key.
 */
import type { Frame, Locator, Page } from 'playwright-core';
import { expect, it } from 'vitest';
import type { SlideRecord } from '../src/course-data/index.ts';
import { setEnabled, setVariable } from '../tools/course/actions.ts';
import { idOf } from '../tools/course/ids.ts';
import { packagePath } from '../tools/lms/packagePath.ts';
import { openCourse, openPage } from './browser.ts';
import { changedSlide } from './changedFiles.ts';
import { fingersOn } from './touch.ts';

const button = (page: Page | Frame, name: string) => page.getByRole('button', { name });

/** Presses Tab until the focus is on the element of that name; gives the names on the way. */
async function tabTo(page: Page, name: string, key = 'Tab'): Promise<string[]> {
  // At least one key is pressed, even if the focus is on the element already, because the list
  // starts empty. A name counts by its beginning, so "Bell 2" also finds "Bell 2. Last rung:
  // none".
  const names: string[] = [];
  while (!names.at(-1)?.startsWith(name)) {
    // Ends a walk that goes in circles: after 41 stops without a match the test fails with the
    // names it heard.
    if (names.length > 40) throw new Error(`Tab does not lead to ${name}, but to ${names}.`);
    await page.keyboard.press(key);
    names.push(await heard(page));
  }
  return names;
}

/** What a screen reader says of the focused element. */
const heard = (page: Page): Promise<string> =>
  page.evaluate(() => document.activeElement?.getAttribute('aria-label') ?? '');

it('walks the objects in the order of their author, and the frame goes along', async () => {
  const page = await openCourse({ slide: 'keyboard' });
  await button(page, 'Silence').waitFor();
  const names = await tabTo(page, 'Silence');
  // Drops the first two stops and Silence itself, which leaves the four bells in order.
  expect(names.slice(2, -1)).toEqual([1, 2, 3, 4].map((n) => `Bell ${n}. Last rung: none`));

  const frame = page.locator('.tab-focus-box');
  const framed = await button(page, 'Silence').boundingBox();
  // Compares x, y, width and height in turn. The frame is drawn a little outside the button, hence
  // the 10 pixels of play.
  for (const [side, pixels] of Object.entries((await frame.boundingBox()) ?? {})) {
    expect(Math.abs(pixels - (framed?.[side as 'x'] ?? 0)), side).toBeLessThan(10);
  }
  await page.mouse.click(5, 5);
  expect(await frame.isVisible()).toBe(false);
});

it('keeps the frame around what moves, and costs no display frames at rest', async () => {
  const page = await openCourse({ slide: 'motion' });
  const boat = page.locator('[aria-label="A small boat"] svg g').first();
  await boat.waitFor();
  await tabTo(page, 'A small boat');
  // Both edges are measured in one call inside the page, so the boat cannot sail on between the
  // two readings.
  const margin = () =>
    boat.evaluate((drawing) => {
      const frame = document.querySelector('.tab-focus-box')?.getBoundingClientRect();
      return drawing.getBoundingClientRect().left - (frame?.left ?? 0);
    });
  const start = await boat.boundingBox();
  // The margin says something about following only after the boat has moved, here by more than 50
  // pixels.
  await expect
    .poll(async () => (await boat.boundingBox())?.x)
    .toBeGreaterThan((start?.x ?? 0) + 50);
  // With 0 digits, toBeCloseTo allows less than half a pixel of difference from 4.
  expect(await margin()).toBeCloseTo(4, 0);

  /** As a screen reader does that leaves the focus where it is. */
  const seek = (place: number) =>
    page.getByLabel('Seekbar').evaluate((input: HTMLInputElement, progress) => {
      // Setting the value from script fires no event, so the input event that a user's change
      // would cause is sent by hand.
      input.value = String(progress);
      input.dispatchEvent(new Event('input', { bubbles: true }));
    }, place);
  await seek(1);
  await page.setViewportSize({ width: 700, height: 500 });
  await expect.poll(margin).toBeCloseTo(4, 0);
  const framesAskedFor = () =>
    page.evaluate(async () => {
      const { requestAnimationFrame } = window;
      let count = 0;
      window.requestAnimationFrame = (callback) => {
        count += 1;
        return requestAnimationFrame(callback);
      };
      await new Promise((resolve) => setTimeout(resolve, 500));
      window.requestAnimationFrame = requestAnimationFrame;
      return count;
    });
  // Polled, because frames may still be asked for just after the resize. One half second without a
  // request is enough.
  await expect.poll(framesAskedFor).toBe(0);

  // Before the boat comes.
  await seek(0);
  await page.locator('.tab-focus-box').waitFor({ state: 'hidden' });
});

it('brings what Tab reaches to the top of a box that scrolls, and the frame goes along', async () => {
  const files = changedSlide('signs', ({ slideLayers }) => {
    const objects = slideLayers.flatMap((layer) => layer.objects);
    // Makes the content taller than its box, so that there is something to scroll.
    for (const object of objects) if (object.kind === 'scrollarea') object.contentheight = 2000;
  });
  const page = await openCourse({ slide: 'signs', files });
  const sign = page.locator('[aria-label="A yellow flag"]');
  await sign.waitFor({ state: 'attached' });
  await tabTo(page, 'A yellow flag');
  const area = await page.locator('.scrollarea-area').boundingBox();
  // Tab has scrolled the box until the top of the flag meets the top of the box.
  expect((await sign.boundingBox())?.y).toBeCloseTo(area?.y ?? 0, 0);

  const frame = page.locator('.tab-focus-box');
  await page.mouse.move((area?.x ?? 0) + 300, (area?.y ?? 0) + 100);
  // The flag stands at the top edge, so 200 pixels down take it out of the box, and its frame must
  // go too. The 250 back are more than the way down and bring it into view again.
  await page.mouse.wheel(0, 200);
  await frame.waitFor({ state: 'hidden' });
  await page.mouse.wheel(0, -250);
  await frame.waitFor();
  // The distance from the top of the frame to the top of the flag, which must again be the usual 4
  // pixels after scrolling.
  const gap = async () =>
    ((await sign.boundingBox())?.y ?? 0) - ((await frame.boundingBox())?.y ?? 0);
  await expect.poll(gap).toBeCloseTo(4, 0);
});

it('takes the frame away with a sidebar that closes over the focus', async () => {
  const page = await openCourse({ slide: 'welcome' });
  await tabTo(page, 'Search the course');
  // Before it come the menu, which shows its focus itself, and the tab of the notes.
  await page.keyboard.press('Shift+Tab');
  await page.keyboard.press('Shift+Tab');
  const frame = page.locator('.tab-focus-box');
  await frame.waitFor();
  // As voice control does, without a press that takes the frame away by itself.
  await page.locator('.menu-icon-wrapper').evaluate((icon: HTMLElement) => icon.click());
  await frame.waitFor({ state: 'hidden' });
});

it('frames a seek bar also where a narrow window leaves it no length', async () => {
  // At 290 pixels the seek bar has no width left, but a keyboard user must still see where the
  // focus is.
  const page = await openCourse({ slide: 'motion', viewport: { width: 290, height: 568 } });
  await tabTo(page, 'Seekbar');
  expect(await page.locator('.tab-focus-box').isVisible()).toBe(true);
});

it('walks through the slide and the frame also on a tablet', async () => {
  const page = await openCourse({ slide: 'keyboard', query: 'deviceType=tablet' });
  // With this device type the course begins behind a Play button, and the slide's objects can be
  // waited for only after it.
  await page.getByRole('button', { name: 'Play' }).click();
  await button(page, 'Silence').waitFor();
  await tabTo(page, 'Silence');
  await tabTo(page, 'Seekbar');
});

it('opens the list behind the three dots of a phone, and the panels in it', async () => {
  const viewport = { width: 390, height: 844 };
  const page = await openCourse({ slide: 'welcome', query: 'deviceType=phone', viewport });
  await page.getByRole('button', { name: 'Play' }).click();
  await button(page, 'Start the tour').waitFor();
  await tabTo(page, 'Search the course');
  await page.keyboard.press('Tab');
  // One selector checks two things: the list has opened, and the focus is on the resources tab
  // inside it.
  await page.locator('.top-tabs-drop.visible #tab-resources:focus').waitFor();
  await page.keyboard.press('Enter');
  // Enter must not only open the panel but also move the focus to an item in it.
  await page.locator('#panel-resources .list-item:focus').waitFor();
});

it('leaves the page after the last control, and begins with the first object again', async () => {
  const page = await openCourse({ slide: 'welcome' });
  await page.getByRole('treeitem').first().waitFor();
  // The name of the very first stop is kept, because the walk has to come round to it three
  // presses after the seek bar.
  const [first] = await tabTo(page, 'Seekbar');
  await page.keyboard.press('Tab');
  // Between the two the browser has the focus, and stops at nothing of ours by itself.
  await page.keyboard.press('Tab');
  await page.keyboard.press('Tab');
  expect(await heard(page)).toBe(first);
});

it('lets keys press objects and run the triggers of the course', async () => {
  const page = await openCourse({ slide: 'keyboard' });
  await button(page, 'Silence').waitFor();
  await tabTo(page, 'Bell 2');
  await page.keyboard.press('Enter');
  // The focus stays on the bell that was pressed, and its name already tells of the ring.
  expect(await heard(page)).toBe('Bell 2. Last rung: 2');
  await page.keyboard.press('Control+Shift+KeyA');
  await page.getByText('[CTRL] + [SHIFT] + A', { exact: true }).waitFor();
  await button(page, 'Ahoy! The captain is listening.').waitFor();
});

/** The slide waits for Enter, which leads to the chart. */
function openWithEnter(slide: string): Promise<Page> {
  const key = { keycode: 13, shift: false, ctrl: false, alt: false };
  const objRef = {
    type: 'string',
    value: `_player.${idOf('settingOff')}.${idOf('chart')}`,
  } as const;
  // Replaces all triggers of the slide itself, so the key is the only thing it reacts to at that
  // level. Triggers of its objects stay.
  const files = changedSlide(slide, (record) => {
    record.events = [{ kind: 'onkeypress', ...key, actions: [{ kind: 'gotoplay', objRef }] }];
  });
  return openCourse({ slide, files });
}

it('leaves Enter to a slide that waits for it, but not what Tab or a screen reader leads to', async () => {
  const page = await openWithEnter('welcome');
  await button(page, 'Start the tour').waitFor();
  // Three ways to a button of the frame. Reached by Tab or by focus() from script, it gets Enter
  // itself: the first press pauses, the second replays. After a mere mouse click on Volume, Enter
  // belongs to the slide and leads on to the chart.
  await tabTo(page, 'Seekbar');
  await page.keyboard.press('Shift+Tab');
  await page.keyboard.press('Enter');
  // Needs the exact name, because names otherwise match by any part in any case, and "Replay"
  // contains "play".
  await page.getByRole('button', { name: 'Play', exact: true }).waitFor();
  await button(page, 'Replay').focus();
  await page.keyboard.press('Enter');
  await button(page, 'Pause').waitFor();
  await button(page, 'Volume').click();
  await page.keyboard.press('Enter');
  await page.locator('.slide').getByText('Where to?').waitFor();
});

it('ticks a box by Space alone where the slide waits for Enter', async () => {
  const page = await openWithEnter('kept');
  await button(page, 'Sail on').waitFor();
  await tabTo(page, 'A shell');
  // Space ticks the box and Enter leads away. If Enter had also worked on the box, it would have
  // cleared the tick, and the box would be found unchecked on the way back.
  await page.keyboard.press('Space');
  await page.keyboard.press('Enter');
  await page.locator('.slide').getByText('Where to?').waitFor();
  await page.getByRole('treeitem', { name: /remembers/ }).click();
  await page.getByRole('checkbox', { name: 'A shell', checked: true }).waitFor();
});

it('stays in a modal layer while it is open', async () => {
  const page = await openCourse({ slide: 'layers' });
  // Also by the mouse, whose click still reaches the button below.
  await button(page, 'Safety drill').click();
  // Opening the layer moves the focus into it, so the walk that follows starts from there.
  await expect.poll(() => heard(page)).toBe('Three things to know');
  expect(await tabTo(page, 'Got it')).not.toContain('1. The bridge');
  // Nor does a screen reader find what lies below.
  expect(await button(page, 'Safety drill').count()).toBe(0);
  // A click from script reaches the element whatever lies over it. So this shows that the player
  // itself turns the press down, not that the layer happens to be in the way.
  await page.locator('[aria-label="1. The bridge"]').evaluate((bridge: HTMLElement) => {
    bridge.click();
  });
  expect(await button(page, 'Close').count()).toBe(0);
});

it.each([
  ['a modal layer', 'layers', 'Safety drill', 'Got it'],
  ['any other layer', 'layers', '2. The funnel', 'Close'],
  ['a layer that held the learner back', 'gate', 'Through the gate', 'All right'],
])('goes back to where it was when %s closes', async (_layer, slide, opener, closer) => {
  const page = await openCourse({ slide });
  await button(page, opener).waitFor();
  await tabTo(page, opener);
  await page.keyboard.press('Enter');
  await button(page, closer).waitFor();
  await tabTo(page, closer);
  await page.keyboard.press('Enter');
  // The opener has to have the focus again, with its frame, so that the next Tab goes on from
  // there and not from the start of the slide.
  expect(await heard(page)).toBe(opener);
  expect(await page.locator('.tab-focus-box').isVisible()).toBe(true);
});

it('stays in a lightbox while it is open', async () => {
  const page = await openCourse({ slide: 'windows' });
  await button(page, 'Open: A lightbox').waitFor();
  await tabTo(page, 'Open: A lightbox');
  await page.keyboard.press('Enter');
  await button(page, 'Back to the tour').waitFor();
  expect(await heard(page)).toBe('A postcard');
  // Nor does a key of the frame open anything below, or lead away.
  for (const key of ['r', 'b', 'End', 'ArrowRight']) await page.keyboard.press(key);
  expect(await page.locator('.topmenu-item.active, .popup.show').count()).toBe(0);
  const names = await tabTo(page, 'Close');
  // The first Tab goes on from the postcard as a whole to the picture in it. On the way to Close
  // nothing of the slide below may come first.
  expect(names[0]).toBe('A sailing boat passes a lighthouse at dawn');
  await page.keyboard.press('Enter');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  // The focus returns to the button that opened the lightbox, possibly a moment after the dialog
  // is gone, hence the poll.
  await expect.poll(() => heard(page)).toBe('Open: A lightbox');
  expect(await page.locator('.tab-focus-box').isVisible()).toBe(true);
});

/** The slide that opens in the lightbox, changed. */
async function openPostcard(change: (slide: SlideRecord) => void): Promise<Page> {
  // The course opens on another slide than the one that is changed, and the button there leads to
  // it.
  const page = await openCourse({ slide: 'windows', files: changedSlide('postcard', change) });
  await button(page, 'Open: A lightbox').click();
  return page;
}

it('closes by Escape what lies on top: a large picture, then its lightbox', async () => {
  const page = await openPostcard((slide) => {
    // Called only for its look at the record of the map. Everything except the id is copied over
    // the postcard, which keeps its own id, so the button still opens it, now with the map's
    // zoomable picture.
    changedSlide('map', ({ id: _, ...map }) => Object.assign(slide, map));
  });
  const picture = page.locator('.zoom-image.shown');
  const lightbox = page.locator('.lightbox');
  await lightbox.locator('.zoom').first().click();
  await picture.waitFor();
  await page.keyboard.press('Escape');
  await picture.waitFor({ state: 'detached' });
  // One Escape must close one thing: the picture is gone and the lightbox still there. The second
  // press then closes that.
  expect(await lightbox.count()).toBe(1);
  await page.keyboard.press('Escape');
  await lightbox.waitFor({ state: 'detached' });
});

it('closes a lightbox by Escape on phones, too, where Tab leads nowhere', async () => {
  const page = await openCourse({ slide: 'windows', query: 'forcemobile=1' });
  await button(page, 'Open: A lightbox').click();
  await button(page, 'Back to the tour').waitFor();
  // No Tab comes first, so Escape has to work without any walk having begun.
  await page.keyboard.press('Escape');
  await page.locator('.lightbox').waitFor({ state: 'detached' });
});

it('leaves Escape to a course that has a use for it', async () => {
  const page = await openPostcard((slide) => {
    // Key code 27 is Escape. The trigger has no actions, which shows that having a trigger for the
    // key is enough: the player leaves the key alone, and the lightbox stays.
    const key = { keycode: 27, shift: false, ctrl: false, alt: false };
    slide.events = [{ kind: 'onkeypress', ...key, actions: [] }];
  });
  await button(page, 'Back to the tour').waitFor();
  await page.keyboard.press('Escape');
  expect(await page.locator('.lightbox').count()).toBe(1);
});

it('leaves the player after the last item, for what comes after it on the page', async () => {
  const page = await openCourse({ slide: 'welcome' });
  await page.evaluate(() => {
    // Placed behind the body, the link follows everything of the player in Tab order.
    document.body.insertAdjacentHTML('afterend', '<a href="#" aria-label="After the course">x</a>');
  });
  await button(page, 'Start the tour').waitFor();
  // Puts the walk inside the slide first, so that it has to go through the rest of the player
  // before it can leave.
  await tabTo(page, 'Start the tour');
  // By way of the frame.
  await tabTo(page, 'After the course');
});

it('finds the course again from outside, however fast Tab is pressed, and after a click', async () => {
  const page = await openPage('/package/lms/blank.html');
  // The course runs in an iframe between two links, so the focus can come in from either side and
  // go out again.
  const path = `${packagePath({ frame: 'no frame' })}index_lms_html5.html?StandAlone=true`;
  await page.setContent(`<a href="#">Before</a><iframe src="${path}"></iframe><a href="#">`);
  // Frame 0 is the page itself, frame 1 the course.
  const course = page.frames()[1] as Frame;
  await button(course, 'Start the tour').waitFor();
  // Asks the document inside the iframe, since for the outer page the active element is just the
  // iframe.
  const heardInCourse = () => course.evaluate(() => document.activeElement?.ariaLabel);
  // Nothing is awaited in the course between the presses. Only the last stop is read, so a press
  // that got lost on the way shows as a wrong name.
  const tab = async (times: number) => {
    for (let i = 0; i < times; i++) await page.keyboard.press('Tab');
    return heardInCourse();
  };

  await page.getByText('Before').click();
  // The boat is 2 presses from the link before, and the button 3 more, which makes 5.
  expect(await tab(5)).toBe('Start the tour');
  // Over the link behind, the edge of the page and the link before.
  expect(await tab(5)).toMatch(/^A sailing boat/);
  expect(await tab(3)).toBe('Start the tour');
  await page.getByText('Before').click();
  // The course was left with its focus on the button. After a click outside, it must begin at its
  // front again, so 2 presses reach the boat.
  expect(await tab(2)).toMatch(/^A sailing boat/);
});

it('does what screen readers ask for without a key', async () => {
  const page = await openCourse({ slide: 'keyboard' });
  await button(page, 'Silence').waitFor();
  await button(page, 'Bell 3').evaluate((bell: HTMLElement) => bell.click());
  // The name of bell 4 tells that bell 3 was rung, so finding it also proves that the click
  // without a key has worked.
  await button(page, 'Bell 4. Last rung: 3').evaluate((bell: HTMLElement) => bell.focus());
  await page.keyboard.press('Enter');
  await button(page, 'Bell 4. Last rung: 4').waitFor();
});

/**
 * The platform's default action, by which screen readers, switches and voice control press. Browsers
 * send it to the element itself, with its middle as the place; Chromium gives drawn ones no place.
 */
const pressByDefault = (target: Locator) =>
  target.evaluate((element: HTMLElement | SVGElement) => {
    // Takes the focus first, as the press of an assistive tool would.
    element.focus();
    // The middle in window coordinates: an element 40 wide that begins at x 100 is pressed at 120.
    const { x, y, width, height } = element.getBoundingClientRect();
    const middle = { clientX: x + width / 2, clientY: y + height / 2 };
    // Without a place, clientX and clientY of the events are 0. Code that looks up the target by
    // coordinates would then search in the corner of the window.
    const place = element instanceof SVGElement ? {} : middle;
    // The whole sequence of a mouse press, bubbling, so that listeners on elements further up hear
    // it as well.
    for (const type of ['mousedown', 'mouseup', 'click']) {
      element.dispatchEvent(new MouseEvent(type, { ...place, bubbles: true, cancelable: true }));
    }
  });

it('counts a press once, by default action as by mouse', async () => {
  const page = await openCourse({ slide: 'variables' });
  // Each press moves the number by one: 3 here, 4 after the mouse, 3 again when one leaves. A
  // press handled both on mouseup and on click would show as a step of two.
  await pressByDefault(button(page, 'One boards'));
  await page.getByLabel('3 of 6 seats taken').waitFor();

  // Down on the words, and up beside them.
  await button(page, 'One boards').hover();
  await page.mouse.down();
  const box = await button(page, 'One boards').boundingBox();
  // Hovering had put the pointer on the middle. It is let go 15 pixels from the left edge, still
  // inside the button.
  await page.mouse.move((box?.x ?? 0) + 15, (box?.y ?? 0) + (box?.height ?? 0) / 2);
  await page.mouse.up();
  await page.getByLabel('4 of 6 seats taken').waitFor();
  await pressByDefault(button(page, 'One leaves'));
  await page.getByLabel('3 of 6 seats taken').waitFor();
});

it('chooses from a list by default action', async () => {
  const page = await openCourse({ slide: 'flagSignals' });
  await pressByDefault(page.getByRole('listbox').first());
  await pressByDefault(page.getByRole('option', { name: 'I have a diver down' }));
  // The list takes the chosen option as its name and closes, so no option is left.
  await page.getByRole('listbox', { name: 'I have a diver down' }).waitFor();
  expect(await page.getByRole('option').count()).toBe(0);

  const object = page.locator('.slide-object-droplist').first();
  // Pressed beside the list proper, on the object around it. The first press opens and the second
  // closes, so one press counted twice would leave the list as it was.
  await pressByDefault(object);
  await page.getByRole('option').first().waitFor();
  await pressByDefault(object);
  expect(await page.getByRole('option').count()).toBe(0);
});

it('presses nothing by default action below a lightbox', async () => {
  const page = await openCourse({ slide: 'windows' });
  await pressByDefault(button(page, 'Open: An album'));
  await button(page, 'Turn the page').waitFor();
  // The events go straight to the button though the lightbox covers it, so the player has to
  // refuse them.
  await pressByDefault(button(page, 'Open: A message'));
  await pressByDefault(button(page, 'Back to the tour'));
  await button(page, 'Turn the page').waitFor({ state: 'detached' });
  // Checked after the album has closed, when a message that had opened would be in the open.
  expect(await button(page, 'It is').count()).toBe(0);
});

it('opens a tab that is pressed around its words, on phones too', async () => {
  const page = await openCourse({ slide: 'welcome' });
  await pressByDefault(page.locator('.tab-glossary'));
  await page.locator('#panel-glossary').waitFor();
  const phone = await openCourse({ slide: 'welcome', query: 'forcemobile=1' });
  await phone.locator('.hamburger-btn').click();
  // The tab element itself is the target, not the words in it.
  await pressByDefault(phone.getByRole('tab', { name: 'Glossary' }));
  await phone.locator('#panel-glossary').waitFor();
});

const touch = async (target: Locator) => {
  // Touches the middle of the target and lifts at the same place.
  const { x = 0, y = 0, width = 0, height = 0 } = (await target.boundingBox()) ?? {};
  const fingers = await fingersOn(target.page());
  await fingers.down([x + width / 2, y + height / 2]);
  await fingers.up();
};

it.each([
  ['as a mouse lets go', 'onrelease', (target: Locator) => target.click()],
  ['as a mouse goes down', 'onpress', (target: Locator) => target.click()],
  ['as a finger goes down', 'onpress', touch],
  ['by default action', 'onrelease', (target: Locator) => pressByDefault(target.locator('text'))],
] as const)('leaves the focus where a press has led it: %s', async (_, kind, press) => {
  // Every button of the base layer gets a single trigger, which moves the focus to the text field.
  // The kind of the trigger decides whether that happens as the press goes down or as it ends.
  const files = changedSlide('logbook', ({ slideLayers: [base] }) => {
    const objects = base?.objects ?? [];
    const field = objects.find((object) => object.kind === 'textinput');
    const objRef = { type: 'string', value: `_parent.${field?.id}` } as const;
    const lead = { kind: 'setfocus', objRef, showrect: false } as const;
    for (const object of objects)
      if (object.accType === 'button') object.events = [{ kind, actions: [lead] }];
  });
  // Defined on navigator itself, it hides the inherited value, so the browser seems to have a
  // touch screen.
  const firstScript = () => Object.defineProperty(navigator, 'maxTouchPoints', { value: 10 });
  const page = await openCourse({ slide: 'logbook', files, firstScript });
  await press(button(page, 'All stops'));
  // The keys go to whatever has the focus. With 50 milliseconds between them, a focus that the
  // rest of the press took back late would cost letters, and the field would not hold all of
  // "Ada".
  await page.keyboard.type('Ada', { delay: 50 });
  expect(await page.getByRole('textbox', { name: 'Who had the wheel?' }).inputValue()).toBe('Ada');
});

it.each(['Enter', 'Space'])(
  'presses by %s what a screen reader has gone on to, past what Tab stops at',
  async (key) => {
    const page = await openCourse({ slide: 'flagSignals' });
    await button(page, 'All stops').waitFor();
    // Leaves the place that Tab has reached on this button. The focus() calls below go elsewhere,
    // as a screen reader does, and the key has to follow the focus and not that place.
    await tabTo(page, 'All stops');
    // Looked up anew at each use and matches only while a list is open, so its being detached
    // means closed.
    const list = page.getByRole('listbox', { expanded: true });
    await page.getByRole('listbox').first().focus();
    await page.keyboard.press(key);
    await list.waitFor();
    await page.keyboard.press(key);
    await list.waitFor({ state: 'detached' });

    await button(page, 'Volume').focus();
    await page.keyboard.press(key);
    // The same for a button of the frame, and below for an entry of the menu.
    await page.getByRole('button', { name: 'Volume', expanded: true }).waitFor();
    await page.getByRole('treeitem', { name: /^Ring the bells/ }).focus();
    await page.keyboard.press(key);
    await button(page, 'Silence').waitFor();
  },
);

it.each(['Seekbar', 'Volume'])(
  'gives the arrows to the %s to which a screen reader leads',
  async (name) => {
    const page = await openCourse({ slide: 'keyboard' });
    await button(page, 'Silence').waitFor();
    // Opens the volume control, whose slider is then there to be focused.
    await button(page, 'Volume').click();
    // Tab's place is now on a bell, so the arrow would go astray if the player went by that place.
    await tabTo(page, 'Bell 3');
    const slider = page.getByRole('slider', { name });
    const before = await slider.inputValue();
    await slider.focus();
    await page.keyboard.press('ArrowUp');
    // Compared as numbers, since the values of inputs are strings.
    expect(Number(await slider.inputValue())).toBeGreaterThan(Number(before));
    // The frame belongs to Tab and must not show for a focus that came in another way.
    expect(await page.locator('.tab-focus-box').isVisible()).toBe(false);
  },
);

it('stops at each link of a text, and follows it by Enter', async () => {
  const page = await openCourse({ slide: 'notices' });
  await page.getByRole('link', { name: 'a red glove' }).waitFor();
  await tabTo(page, 'a red glove');
  // The text is drawn anew, and with it the link.
  await page.setViewportSize({ width: 1000, height: 600 });
  // Must follow the link that Tab had reached, although its element has been replaced since.
  await page.keyboard.press('Enter');
  await page.getByText('It is for a left hand').waitFor();
  await page.keyboard.press('Tab');
  expect(await heard(page)).toBe('and a green parrot');
});

it('follows the only link of a text from the text as a whole', async () => {
  // Takes away the triggers of the parrot, which leaves the text with one link, so Tab stops at
  // the text as a whole.
  const files = changedSlide('notices', ({ slideLayers: [base] }) => {
    for (const object of base?.objects ?? []) {
      const isOfParrot = (trigger: object) =>
        'triggerid' in trigger && trigger.triggerid === 'parrot';
      object.events = object.events?.filter((trigger) => !isOfParrot(trigger));
    }
  });
  const page = await openCourse({ slide: 'notices', files });
  await page.getByRole('link', { name: 'We have found' }).waitFor();
  await tabTo(page, 'We have found');
  await page.keyboard.press('Enter');
  await page.getByText('It is for a left hand').waitFor();
});

it('hears the answer in a text field that is locked', async () => {
  const files = changedSlide('logbook', ({ slideLayers: [base] }) => {
    // At time 0 the variable gets its value and the field is locked, so the learner can read the
    // answer but not change it.
    const lock = setEnabled(idOf('skipperField', 'logbook'), false);
    const actions = [setVariable('_player.skipper', 'Anna'), lock];
    base?.timeline?.events?.push({ kind: 'ontimelinetick', time: 0, actions });
  });
  const page = await openCourse({ slide: 'logbook', files });
  await page.getByText('At the wheel: Anna').waitFor();
  // Comes to the field from both sides. tabTo is content with the beginning of the name, so the
  // full name with the answer is compared separately.
  for (const key of ['Tab', 'Shift+Tab']) {
    expect((await tabTo(page, 'Who had the wheel?', key)).at(-1)).toBe('Who had the wheel?: Anna');
    await tabTo(page, 'How many gulls?');
    // The answer is part of the name only while the focus is on the field, and must be gone once
    // it has moved on.
    expect(await page.getByLabel('Who had the wheel?: Anna').count()).toBe(0);
  }
});

it('opens the sidebar and its search field also in the classic theme', async () => {
  const viewport = { width: 800, height: 600 };
  const page = await openCourse({ slide: 'welcome', globals: { themeName: 'classic' }, viewport });
  await button(page, 'Start the tour').waitFor();
  await tabTo(page, 'Search the course');
  // A trial click checks that the field is visible and not covered, without pressing it. The
  // selector also demands the focus.
  await page.locator('.search-input-element:focus').click({ trial: true });
});
