/*
 * Builds the style sheet of a course as text: fonts first, then the page colour, the colour
 * schemes, the font rules and last the buttons of messages. The helpers return pieces of CSS, some
 * with nested rules, which are joined and go through `lightningcss` in one pass. Names of schemes,
 * layouts and messages enter the selectors unescaped, so they must be fit for class names.
 */
import { transform } from 'lightningcss';
import type { Course } from '../course/course.ts';
import { type FontFace, fontFile } from '../course/fonts.ts';
import { colourSchemes } from './colourGroups.ts';

/** `output.min.css`: the fonts of a course, and the colours of the frame around it. */
export function courseStyles(course: Course): string {
  const { fonts, frameFont, frame, colours } = course;
  const schemes = Object.entries(colourSchemes(course));
  // The message buttons must stay last: their selectors weigh two classes, as much as `.cs-button`
  // within a scheme, so only their place lets them win. The set of names spares a scheme that
  // shares its name with a layout a second font rule.
  const styles = [
    ...fonts.map((font) => fontFace(font.family, font)),
    fontFace(frameFont.family, frameFont.regular),
    fontFace(frameFont.family, frameFont.bold, 'bold'),
    `.cs-HTML { background: ${colours.page} }`,
    ...schemes.map(([scheme, groups]) => colourScheme(scheme, groups)),
    // The frame finds its font by the name of its colour scheme.
    ...[...new Set([...Object.keys(frame.layouts), ...schemes.map(([name]) => name)])].map(
      (name) => `.fn-${name} {
        font-family: '${frameFont.family}';
        -webkit-font-variant-ligatures: no-common-ligatures;
        font-variant-ligatures: no-common-ligatures;
      }`,
    ),
    messageButtons(course),
  ];
  // Flattens the nested rules too, for browsers that do not know nesting.
  const { code } = transform({
    filename: 'output.css',
    code: Buffer.from(styles.join('\n')),
    minify: true,
    targets: { chrome: 80 << 16, safari: 13 << 16, firefox: 78 << 16 },
  });
  return code.toString();
}

/**
 * The font goes into the sheet itself as base64, so the browser fetches no font file for it. The
 * frame's regular and bold faces share one family name, and the weight alone tells them apart.
 */
function fontFace(family: string, face: FontFace, weight = 'normal'): string {
  return `@font-face {
    font-family: '${family}';
    src: url(data:application/font-woff;base64,${fontFile(face).toString('base64')});
    font-style: normal;
    font-weight: ${weight};
  }`;
}

/**
 * Among states of equal weight the later one wins, so their order counts: `.cs-selected` stands
 * after `:hover`, and a selected list item keeps its colours under the pointer. In the same way
 * `.cs-disabled` keeps a button from lighting up. The brand rules have `!important` to win over
 * these wherever the custom theme is on.
 */
function colourScheme(scheme: string, group: ReturnType<typeof colourSchemes>[string]): string {
  const { base, button, editor, listitem, searchinput, seekcontrol, tabs, volume } = group;
  return `
.cs-${scheme}.cs-base {
  background: ${base.background};
  color: ${base.text};

  & .cs-area-primary { background: none }
  & .cs-left { background: ${base.background}; border-color: ${base.line} }
  & .cs-diva, & .cs-divb, & .cs-div { border-color: ${base.line} }
  & .cs-icon { fill: ${button.icon}; stroke: none }
  & .cs-link { color: ${editor.link} }
}

.cs-${scheme} {
  & .cs-heading, & .cs-name { color: ${group.outline.heading} }
  & .cs-title, & .cs-bio { color: ${group.infopanel.text} }
  & .cs-menu, & .cs-transcript, & .cs-glossary, & .cs-resource {
    background: ${group.menu.background};
    color: ${group.menu.text};
    border-color: ${group.menu.line};
  }
  & .cs-editor, & .cs-editor-html { color: ${editor.text} }
  & .cs-infopanelpopup {
    background: ${group.infopanelpopup.background};
    color: ${group.infopanelpopup.text};
    border-color: ${group.infopanelpopup.line};
  }
  & .cs-window { background: ${group.window.background}; color: ${group.window.text}; border-color: ${group.window.line} }

  & .cs-button {
    background: ${button.background};
    color: ${button.text};
    border-color: ${button.line};

    &:hover, &.hover, &:focus { background: ${button.hoverBackground}; color: ${button.hover} }
    &:active, &.button-tapped { background: ${button.line} }
    &.cs-disabled { background: ${button.background}; opacity: 0.4 }
  }

  & .cs-tabs, & .cs-tab {
    color: ${tabs.text};

    &:hover, &.hover { color: ${tabs.hover} }
    &.cs-selected { color: ${tabs.selected}; border-color: ${tabs.underline} }
  }

  & .cs-listitem {
    color: ${listitem.text};

    &.cs-viewed { color: ${listitem.viewed} }
    &:hover, &.hover { background: ${listitem.hoverBackground}; color: ${listitem.text} }
    &.cs-selected { background: ${listitem.selectedBackground}; color: ${listitem.selected} }
    &.cs-selected .cs-icon { fill: ${listitem.selected} }
  }

  & .cs-searchinput, & .cs-input {
    background: ${searchinput.background};
    color: ${searchinput.text};
    border-color: ${searchinput.line};

    &::placeholder { color: ${searchinput.hint}; opacity: 1 }
  }

  & .cs-seekcontrol { background: ${seekcontrol.background} }
  & .cs-seekbar-inner, & .cs-seek { background: ${seekcontrol.track} }
  & .cs-fill { background: ${seekcontrol.fill} }
  & .cs-volume { background: ${volume.background}; border-color: ${volume.track}; color: ${volume.fill} }
}

.cs-${scheme}.cs-base.cs-custom-theme {
  & .cs-brandhighlight-bg { background: ${base.brand} !important }
  & .cs-brandhighlight-border { border-color: ${base.brand} !important }
  & .cs-brandhighlight-text { color: ${base.brand} !important }
  & .cs-brandhighlight-fill { fill: ${base.brand} !important }
  & .cs-listitem.cs-selected { background: ${base.brand} !important; color: ${base.brandText} !important }
}

.cs-${scheme} {
  & .panel-footer, & #outline-search { background: ${searchinput.background}; border-color: ${searchinput.line} }
  & .message-window { background: ${group.window.background}; color: ${group.window.text} }
  & .message-window .btn { border-radius: 26px }
  & .progress-bar { background: ${seekcontrol.track} }
}`;
}

/** The buttons of messages look like those of the slides: the first one filled, the others quiet. */
function messageButtons({ messages, colours }: Course): string {
  const { accent, accentText, raised } = colours;
  // Underscores become hyphens: the id `quit_btn1` gives `.cs-quit-btn1`.
  const className = (id: string) => `.cs-${id.replaceAll('_', '-')}`;
  // One selector for each button, with the class of its message in front, so a rule reaches the
  // button only inside that message.
  const rules = messages.flatMap(({ name, objects }) =>
    objects
      .filter(({ kind }) => kind === 'button')
      .map((button) => `${className(name)} ${className(button.id)}`),
  );
  // This one is added by hand, whatever messages the course has, so the list is never empty.
  const buttons = [...rules, '.cs-ExternalInterfaceErrorSlide .cs-buttonOK'];
  return buttons
    .map((selector) => {
      // Judged by the end of the selector: `btn1` to `btn9` are quiet, with the accent colour as
      // text on the raised one. Other endings, such as `btn0` or `buttonOK`, are filled with the
      // accent colour.
      const isMain = !/btn[1-9]$/.test(selector);
      // Both kinds have the same border, so filled and quiet buttons don't differ in size by it.
      // The text elements inside inherit, or a colour of their own could clash with the fill.
      return `${selector} {
        background: ${isMain ? accent : raised};
        color: ${isMain ? accentText : accent};
        border: 2px solid ${accent};
        &:hover { opacity: 0.9 }
        &:active { opacity: 0.8 }
        & .cs-html, & .cs-slide { color: inherit }
      }`;
    })
    .join('\n');
}
