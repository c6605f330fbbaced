import { Directive, inject } from '@angular/core';
import { BaseComponent } from '../../../core/base-component';
import type { ProjectInfo } from '../../../core/records/service-information';
import { Products } from '../../../services/after-sales/products';

/** A page that finds a product by its scanned serial number. A code that finds none changes nothing. */
@Directive()
export abstract class ProductQueryPage extends BaseComponent {
  private readonly products = inject(Products);

  protected abstract found(product: ProjectInfo): void;

  protected scan(pageName: 'my-product-scan' | 'my-product-add'): void {
    // Answers at once, so that the scanner closes while the query is under way.
    const callbackFunction = async (code: string) => {
      if (code) void this.getData(code);
      return 'OK';
    };
    void this.pages.push('ScanNBCodePage', { homeId: 0, tiroCode: '', callbackFunction, pageName });
  }

  private async getData(serial_no: string): Promise<void> {
    const product = await this.products.bySerialNumber(serial_no);
    if (product) this.found(product);
  }
}
