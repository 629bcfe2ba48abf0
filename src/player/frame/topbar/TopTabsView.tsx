import type { Player } from '../../course/frame/Player.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import { extendView } from '../../view/viewOverride.ts';
import { type TabEntry, tabEntries } from '../sidebar/TabEntry.ts';
import { TopTabsItemView } from './TopTabsItemView.tsx';

interface Props extends ViewProps {
  model: Player;
  align: string;
  sidebarPos?: string;
}

interface State {
  /** Those of the left list first. */
  tabs: TabEntry[];
  /** Its panel is open. */
  activeTab?: TabEntry;
}

/** The links of the top bar. */
export class TopTabsView extends BaseView<Props, State> {
  static {
    extendView(this, { displayName: 'TopTabs', template: markup });
  }

  override getInitialState(): State {
    const { model } = this.props;
    return { tabs: tabEntries([...model.getLinkLeft(), ...model.getLinkRight()], false) };
  }
}

function markup(view: TopTabsView) {
  const { tabs, activeTab } = view.state;
  const { align, model } = view.props;
  return (
    <div class={`top-tabs-container top-tabs-${align}`}>
      {tabs.map((tab, index) => (
        <TopTabsItemView
          key={tab.name}
          ref={view.ref(`topTabsItem${index}`)}
          config={tab}
          name={tab.name}
          isFirst={index === 0}
          activeTab={activeTab}
          activateTab={(chosen) => view.setState({ activeTab: chosen })}
          deactivateTab={() => view.setState({ activeTab: undefined })}
          align={align}
          model={model}
        />
      ))}
    </div>
  );
}
