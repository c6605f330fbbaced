import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  signal,
  untracked,
  viewChildren,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../core/base-component';
import { PageStackComponent } from '../../core/page-stack.component';
import type { PageName } from '../../core/pages';
import { TABS, Tabs } from '../../core/tabs';
import { PictureComponent } from '../../ui/picture/picture.component';

interface Place {
  tab: number;
  picture: string;
  label: string;
  root: PageName;
}

/** Four places with a stack of pages each, and the voice button between them. */
@Component({
  selector: 'page-tabs',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PageStackComponent, PictureComponent, TranslatePipe],
  templateUrl: './tabs.page.html',
  styleUrl: './tabs.page.scss',
})
export class TabsPage extends BaseComponent {
  protected readonly places: Place[] = [
    { tab: TABS.home, picture: 'tab-home', label: 'TAB.INDEX', root: 'DevicePage' },
    { tab: TABS.scenes, picture: 'tab-smart', label: 'TAB.INTELLIGENCE', root: 'IntelligentPage' },
    { tab: TABS.service, picture: 'tab-service', label: 'TAB.SERVICE', root: 'ServePage' },
    { tab: TABS.mine, picture: 'tab-mine', label: 'TAB.MY', root: 'MyPage' },
  ];
  protected readonly TABS = TABS;
  protected readonly tabs = inject(Tabs);
  /** A tab gets its pages when it is first opened. */
  protected readonly visited = signal<ReadonlySet<number>>(new Set());
  private readonly stacks = viewChildren(PageStackComponent);

  /** While a page lies over a tab's first one, the bar is out of the way. */
  protected readonly hidesBar = computed(() =>
    this.stacks().some(({ isShown, stack }) => isShown() && stack.depth() > 1),
  );

  constructor() {
    super();
    this.tabs.select(TABS.home);
    effect(() => {
      const tab = this.tabs.selected();
      untracked(() => this.visited.update((visited) => new Set(visited).add(tab)));
    });
  }

  protected openVoice(): void {
    void this.pages.push('VoicePage');
  }
}
