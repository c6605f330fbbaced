import { NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  effect,
  inject,
  signal,
  untracked,
  viewChildren,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../core/base-component';
import type { LifeEvent } from '../../core/page-life';
import { PageStackComponent } from '../../core/page-stack.component';
import type { PageName } from '../../core/pages';
import { TABS, Tabs } from '../../core/tabs';
import { PictureComponent } from '../../ui/picture/picture.component';

interface Tab {
  index: number;
  picture: string;
  label: string;
  root: PageName;
}

@Component({
  selector: 'page-tabs',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [NgTemplateOutlet, PageStackComponent, PictureComponent, TranslatePipe],
  templateUrl: './tabs.page.html',
  styleUrl: './tabs.page.scss',
})
export class TabsPage extends BaseComponent {
  protected readonly left: Tab[] = [
    { index: TABS.home, picture: 'tab-home', label: 'TAB.INDEX', root: 'DevicePage' },
    { index: TABS.scenes, picture: 'tab-smart', label: 'TAB.INTELLIGENCE', root: 'IntelligentPage' },
  ];
  protected readonly right: Tab[] = [
    { index: TABS.service, picture: 'tab-service', label: 'TAB.SERVICE', root: 'ServePage' },
    { index: TABS.mine, picture: 'tab-mine', label: 'TAB.MY', root: 'MyPage' },
  ];
  protected readonly all = [...this.left, ...this.right];

  protected readonly tabs = inject(Tabs);
  /** A tab gets its pages when it is first opened. */
  protected readonly visited = signal<ReadonlySet<number>>(new Set());
  private readonly stacks = viewChildren(PageStackComponent);
  private shown?: PageStackComponent;

  constructor() {
    super();
    this.tabs.select(TABS.home);
    effect(() => {
      const index = this.tabs.selected();
      untracked(() => this.visited.update((visited) => new Set(visited).add(index)));
    });
    effect(() => this.changeTo(this.stackOf(this.tabs.selected())));
  }

  ionViewWillEnter = () => this.tell('ionViewWillEnter');
  ionViewDidEnter = () => this.tell('ionViewDidEnter');
  ionViewWillLeave = () => this.tell('ionViewWillLeave');
  ionViewDidLeave = () => this.tell('ionViewDidLeave');

  /** While a page lies over a tab's first one, the bar is out of the way. */
  protected readonly hidesBar = () => (this.stackOf(this.tabs.selected())?.stack.depth() ?? 1) > 1;

  protected openVoice(): void {
    void this.pages.push('VoicePage');
  }

  /** The stacks stand in the order of the bar, without those never opened. */
  private stackOf(index: number): PageStackComponent | undefined {
    return this.stacks().find((stack) => stack.root() === this.all.find((tab) => tab.index === index)?.root);
  }

  private changeTo(next: PageStackComponent | undefined): void {
    if (!next || next === this.shown) return;
    this.tell('ionViewWillLeave');
    this.tell('ionViewDidLeave');
    this.shown = next;
    this.tell('ionViewWillEnter');
    this.tell('ionViewDidEnter');
  }

  private tell(life: LifeEvent): void {
    this.shown?.tell(life);
  }
}
