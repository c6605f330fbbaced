import { TestBed } from '@angular/core/testing';
import { Sharing } from './sharing';

afterEach(() => Reflect.deleteProperty(navigator, 'share'));

it("opens a browser's own share sheet while the tap still counts", () => {
  const share = vi.fn();
  Object.defineProperty(navigator, 'share', { value: share, configurable: true });
  void TestBed.inject(Sharing).share('weibo', {
    url: 'https://a.example',
    description: 'Mine',
    messageExt: '',
  });
  expect(share).toHaveBeenCalledWith({ text: 'Mine', url: 'https://a.example' });
});
