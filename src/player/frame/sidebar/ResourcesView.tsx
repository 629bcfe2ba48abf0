/*
 * Lists the course's resources, each with an icon for its file type, and opens them through the
 * event bus instead of letting the browser follow the anchor. Each row is a ContainerView, which
 * is what the keyboard stops at, while focus itself goes to the anchor inside. A click on the
 * anchor and a key press on the row both end in open(). The icon and the row's class come from
 * fileTypeOf, which looks at nothing but the url.
 */
import type { ResourceRecord } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import type { ResourceData } from '../../course/frame/ResourceData.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import { activeMobileMenuItem } from '../../view/dom/slideObjectUtils.ts';
import { stopsOf, type Tabbable } from '../../view/keyboard/keyManager.ts';
import { extendView } from '../../view/viewOverride.ts';
import { ContainerView } from '../ContainerView.tsx';

interface Props extends ViewProps {
  model: ResourceData;
}

/** Files and links to take along. */
export class ResourcesView extends BaseView<Props> {
  static {
    extendView(this, { displayName: 'Resources', template: markup });
  }

  override willMount(): void {
    activeMobileMenuItem(this.props.model.resources(), 'no-resources');
  }

  /**
   * The rows are found by the name 'Container', and the methods below cast their item back to
   * ContainerView on the strength of that. Another kind of stop added here would have to offer
   * find() too.
   */
  override getTabbableItems(): Tabbable[] {
    return stopsOf(this, this.findAllComponents('Container'));
  }

  /** The link itself: the browser scrolls to it, and screen readers say it. */
  override stealFocus(item: Tabbable): void {
    (item as ContainerView).find('a')?.focus();
  }

  override releaseFocus(item: Tabbable): void {
    (item as ContainerView).find('a')?.blur();
  }

  /**
   * Reaches the open closure that Resource gives its row; a row without a callback answers false.
   */
  override actionKeyCallback(item: Tabbable, isEnter: boolean): boolean {
    return (item as ContainerView).actionKeyCallback?.(item, isEnter) ?? false;
  }

  open({ url = '' }: ResourceRecord, event?: Event): void {
    // Keeps the browser from following href as well, which would open the resource a second time.
    event?.preventDefault();
    if (url) {
      const action = { kind: 'open_url', url, usedefaultcontrols: true } as const;
      pubSub.trigger(events.window.OPEN_EXTERNAL, action, { context: this.props.model });
    }
    // Sent for a record without a url too, where nothing is opened.
    pubSub.trigger(events.resources.LINK_CLICKED);
  }
}

const TYPES = ['xls', 'pdf', 'doc', 'ppt', 'rtf', 'zip', 'link', 'file'];
const ALIASES: Record<string, string> = { docx: 'doc', pptx: 'ppt', xlsx: 'xls' };

export function fileTypeOf({ url = '' }: ResourceRecord): string {
  // Tested first, so a web address that ends in '.pdf' is a 'link', not a 'pdf'.
  if (url.includes('http')) return 'link';
  // Takes what follows the last dot: 'files/Plan.DOCX' gives 'docx', then 'doc' through ALIASES.
  // An ending that TYPES lacks, such as 'txt', comes out as 'file', as does a missing url.
  const ending = (url.split('.').at(-1) ?? '').toLowerCase();
  const type = ALIASES[ending] ?? ending;
  return TYPES.includes(type) ? type : 'file';
}

function markup(view: ResourcesView) {
  const resources = view.props.model.resources();
  return (
    <div class="cs-resource resources">
      <div class="panel-content" tabIndex={-1}>
        {/* biome-ignore lint/a11y/noRedundantRoles: Safari takes a list without bullets for none */}
        <ul class="resources-list unstyled" role="list">
          {resources.map(({ attributes }, index) => (
            <Resource
              key={index}
              view={view}
              index={index}
              resource={attributes as unknown as ResourceRecord}
            />
          ))}
        </ul>
      </div>
    </div>
  );
}

interface ResourceProps {
  view: ResourcesView;
  index: number;
  resource: ResourceRecord;
}

function Resource({ view, index, resource }: ResourceProps) {
  const type = fileTypeOf(resource);
  const open = () => {
    view.open(resource);
    return true;
  };
  return (
    <ContainerView
      ref={view.ref(`resource${index}`)}
      className="resource-list-item-wrapper"
      role="listitem"
      actionKeyCallback={open}
    >
      <li class="resource" role="presentation">
        <a
          class={`cs-listitem list-item resource-ext-${type}`}
          href={resource.url}
          target="_blank"
          rel="noreferrer"
          // biome-ignore lint/a11y/noRedundantRoles: without an address it is no link by itself
          role="link"
          aria-label={resource.title}
          onClick={(event) => view.open(resource, event)}
        >
          <div class="file-icon">
            {type === 'link' ? <ChainIcon /> : <DocumentIcon type={type} />}
          </div>
          <div class="file-name">{resource.title}</div>
        </a>
      </li>
    </ContainerView>
  );
}

/** A page with a folded corner. */
function DocumentIcon({ type }: { type: string }) {
  return (
    <>
      <svg width="20" height="27" viewBox="0 0 40 50" aria-hidden="true">
        <path
          class="file-icon-bg"
          d="M4 0H26L40 14V46a4 4 0 0 1-4 4H4a4 4 0 0 1-4-4V4a4 4 0 0 1 4-4Z"
        />
        <path class="file-icon-fold" d="M26 0 40 14H30a4 4 0 0 1-4-4Z" />
      </svg>
      <div class="file-icon-text">{type}</div>
    </>
  );
}

function ChainIcon() {
  // Both halves are the same outline; the second is turned half round about 9,9, the middle of the
  // box, so the start at 8,5.2 lands on 10,12.8. CHAIN is a const that stands further down, which
  // works because it is read when drawing, after the module has run.
  return (
    <svg width="18" height="18" viewBox="0 0 18 18" fill="#4FBDF4" aria-hidden="true">
      <path d={CHAIN} />
      <path d={CHAIN} transform="rotate(180 9 9)" />
    </svg>
  );
}

/** One of the two links, as an outline that is filled. */
const CHAIN =
  'M8 5.2 10.6 2.6a3.4 3.4 0 0 1 4.8 4.8L12.1 10.7a3.4 3.4 0 0 1-4.8 0 .9.9 0 0 1 1.3-1.3 1.6 1.6 0 0 0 2.2 0L14.1 6.1a1.6 1.6 0 0 0-2.2-2.2L9.3 6.5A.9.9 0 0 1 8 5.2Z';
