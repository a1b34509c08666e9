import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  OnChanges,
  ViewEncapsulation,
  afterNextRender,
  booleanAttribute,
  computed,
  inject,
  input,
  linkedSignal,
  output,
  signal,
} from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { DialogOpener } from '../../core/dialogs/dialog-opener';
import { type ProductInput, productModel } from '../product-model';
import { addDefaultPictures, defaultPictureClass } from './default-pictures';
import { openProductMedia } from './open-product-media';
import { type ImageRecord, type ImageSize, pictureAddress } from './picture-address';

const addressIn = (image: EventTarget | null) => (image as Element).getAttribute('src') ?? undefined;

/**
 * A product's picture wherever a product is shown. A drawing of its category stands in while the picture loads, and
 * stays when there is none.
 */
@Component({
  selector: 'qz-product-image',
  templateUrl: './product-image.component.html',
  styleUrl: './product-image.component.css',
  host: { class: 'qz-product-picture' },
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductImageComponent implements OnChanges {
  static readonly needs = ['product'] as const;

  /** The product whose picture is shown. */
  readonly product = input<ProductInput>();
  /** Which of the sizes of the picture to load, such as "thumbnail", "medium" or "large". */
  readonly size = input<ImageSize>('large');
  /** A smaller picture to show while the wanted one loads. */
  readonly preloadImageSize = input<ImageSize>();
  /** A picture that was chosen in place of the product's first one. */
  readonly selectedImage = input<ImageRecord | null>();
  /** Shows the picture enlarged from the start. */
  readonly isZoomed = input(false, { transform: booleanAttribute });
  /** Lets the customer enlarge the picture by a click. On narrow windows it opens all pictures of the product. */
  readonly withZoom = input(false, { transform: booleanAttribute });
  /** The customer has enlarged the picture, or made it small again. */
  readonly isZoomedChange = output<boolean>();

  private readonly config = inject(ConfigManagerService);
  private readonly dialogs = inject(DialogOpener);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private followsPointer = false;

  protected readonly model = productModel(this.product);
  protected readonly zoomed = linkedSignal(() => this.isZoomed());
  /** Only clicks change what is shown; a zoom that was set from outside changes the look alone. */
  private readonly showsOriginal = signal(false);
  protected readonly origin = signal('50% 50%');

  /** The address of the wanted size. */
  protected readonly productImageUrl = computed(() => this.getProductImageBySize(this.size()));
  /** A drawing that stands in has nothing more to show. */
  protected readonly canZoom = computed(() => this.withZoom() && Boolean(this.productImageUrl()));
  /** The address that has arrived behind a preview. */
  private readonly arrived = signal<string | undefined>(undefined);
  /** The wanted picture that was loaded last. A preview and the original count for it, so that they leave no gap. */
  private readonly loaded = signal<string | undefined>(undefined);

  constructor() {
    addDefaultPictures();
    afterNextRender({ read: () => this.takeKnownPicture() });
  }

  getProductImageBySize(size: ImageSize = 'large'): string | undefined {
    const product = this.model();
    return product && pictureAddress(product, size, this.selectedImage());
  }

  private get preview(): string | undefined {
    const size = this.preloadImageSize();
    return size && this.getProductImageBySize(size);
  }

  /** What still has to be loaded before it takes the preview's place. */
  protected get awaited(): string | undefined {
    const wanted = this.productImageUrl();
    return this.preview && this.arrived() !== wanted ? wanted : undefined;
  }

  protected get imageSrc(): string | undefined {
    if (this.showsOriginal()) return this.getProductImageBySize('original');
    return this.awaited ? this.preview : this.productImageUrl();
  }

  protected get imageLoaded(): boolean {
    return this.loaded() !== undefined && this.loaded() === this.productImageUrl();
  }

  protected get defaultClass(): string {
    const product = this.model();
    return product ? defaultPictureClass(product) : '';
  }

  /** The page may have shown the picture before this element was there: it must not vanish for a moment. */
  private takeKnownPicture(): void {
    const image = this.host.querySelector<HTMLImageElement>('.qz-product-image');
    if (image?.complete && image.naturalWidth) this.loaded.set(this.productImageUrl());
  }

  /** A picture that has been replaced in the meantime may still report. */
  protected onLoad({ target }: Event): void {
    if (addressIn(target) === this.imageSrc) this.loaded.set(this.productImageUrl());
  }

  protected onError({ target }: Event): void {
    if (addressIn(target) === this.imageSrc) this.loaded.set(undefined);
  }

  protected onArrival({ target }: Event): void {
    this.arrived.set(addressIn(target));
  }

  /** Only pictures that zoom follow the pointer: on a page of cards its every move would cost a look at all of them. */
  ngOnChanges(): void {
    if (!this.withZoom() || this.followsPointer) return;
    this.followsPointer = true;
    this.host.addEventListener('click', (event) => this.toggleZoom(event));
    this.host.addEventListener('keydown', (event) => event.key === 'Enter' && this.toggleZoom());
    this.host.addEventListener('pointermove', (event) => this.zoomed() && this.moveOrigin(event));
    this.host.addEventListener('pointerleave', () => this.zoomed() && this.setZoom(false));
  }

  private toggleZoom(event?: MouseEvent): void {
    if (!this.canZoom()) return;
    const product = this.model();
    if (this.config.isTabletWidth) {
      if (product) void openProductMedia(this.dialogs, product);
      return;
    }
    if (event) this.moveOrigin(event);
    this.setZoom(!this.zoomed());
  }

  private moveOrigin({ clientX, clientY }: MouseEvent): void {
    const { left, top, width, height } = this.host.getBoundingClientRect();
    const share = (distance: number, length: number) => `${((100 * distance) / (length || 1)).toFixed(1)}%`;
    this.origin.set(`${share(clientX - left, width)} ${share(clientY - top, height)}`);
  }

  private setZoom(isZoomed: boolean): void {
    this.zoomed.set(isZoomed);
    this.showsOriginal.set(isZoomed);
    this.isZoomedChange.emit(isZoomed);
  }
}
