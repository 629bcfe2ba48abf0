import type { SidebarOptions } from '../course/frame/ControlOptions.ts';
import type { Player } from '../course/frame/Player.ts';
import type { Presentation } from '../course/scenes/Presentation.ts';
import { detection } from '../device/detection.ts';

/** Which parts of the frame the author has chosen for this course. */
export class FrameParts {
  constructor(
    private readonly player: Player,
    private readonly presentation: Presentation,
  ) {}

  sidebarOptions(): SidebarOptions {
    return this.player.controlOptions().sidebarOptions();
  }

  sidebarPos(): string | undefined {
    return this.sidebarOptions().get('sidebarPos');
  }

  hasSidebar(): boolean {
    return Boolean(this.sidebarOptions().get('sidebarEnabled'));
  }

  hasBottomBar(): boolean {
    return Boolean(this.player.controlOptions().bottomBarOptions().get('bottomBarEnabled'));
  }

  hasLinks(): boolean {
    const tabs = this.player.controlOptions().sidebarOptions().tabs();
    return tabs.has('linkLeft') || tabs.has('linkRight');
  }

  hasTopBar(): boolean {
    return Boolean(
      this.sidebarOptions().get('titleEnabled') ||
        this.hasLinks() ||
        this.player.controlOptions().controls().get('elapsedandtotaltime') ||
        this.presentation.timers().length > 0,
    );
  }

  /** Any part at all; a button for full screen counts unless that is to be ignored. */
  hasMobileUi(ignoreFullScreen = false): boolean {
    const hasFullScreen = detection.isOxby && (!detection.isDevicePreview || detection.enableFs);
    return (
      this.hasSidebar() ||
      this.hasBottomBar() ||
      this.hasLinks() ||
      (!ignoreFullScreen && hasFullScreen)
    );
  }

  /** The menu stands among the links of the top bar. */
  hasOutlineInTab(): boolean {
    const tabs = [...this.player.getLinkLeft(), ...this.player.getLinkRight()];
    return tabs.some(({ name }) => name === 'outline');
  }
}
