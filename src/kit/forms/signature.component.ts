import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  afterNextRender,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import SignaturePad from 'signature_pad';

const WIDTH = 700;
const HEIGHT = 200;

/** A pad on which a signature is drawn. For those who can't draw, their typed name is written on it. */
@Component({
  selector: 'qz-signature',
  templateUrl: './signature.component.html',
  styleUrl: './signature.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SignatureComponent {
  /** A drawing to start from, as an image's data address. */
  readonly signature = input('');
  /** The drawing as an image's data address; an empty text when nothing is drawn. */
  readonly signatureConfirmed = output<string>();

  protected readonly width = WIDTH;
  protected readonly height = HEIGHT;
  protected readonly typedName = signal('');
  private readonly canvas = viewChild.required<ElementRef<HTMLCanvasElement>>('canvas');
  private readonly leaving = inject(DestroyRef);
  private pad?: SignaturePad;

  constructor() {
    afterNextRender(() => this.start());
  }

  protected clear(): void {
    this.pad?.clear();
    this.typedName.set('');
  }

  protected confirm(): void {
    const isEmpty = !this.pad || (this.pad.isEmpty() && !this.typedName().trim());
    this.signatureConfirmed.emit(isEmpty ? '' : this.canvas().nativeElement.toDataURL('image/png'));
  }

  protected write(name: string): void {
    this.pad?.clear();
    this.typedName.set(name);
    const context = this.canvas().nativeElement.getContext('2d')!;
    context.save();
    context.resetTransform();
    context.fillStyle = '#000';
    context.font = `italic ${HEIGHT / 3}px "Snell Roundhand", "Segoe Script", "Brush Script MT", cursive`;
    context.textAlign = 'center';
    context.textBaseline = 'middle';
    context.fillText(name, WIDTH / 2, HEIGHT / 2, WIDTH - 40);
    context.restore();
  }

  private start(): void {
    const canvas = this.canvas().nativeElement;
    this.pad = new SignaturePad(canvas);
    // On a narrow screen the pad shows smaller than its picture is; strokes come in the pad's size.
    const fit = () => {
      const scale = WIDTH / (canvas.clientWidth || WIDTH);
      canvas.getContext('2d')!.setTransform(scale, 0, 0, scale, 0, 0);
    };
    const observer = new ResizeObserver(fit);
    observer.observe(canvas);
    this.leaving.onDestroy(() => {
      observer.disconnect();
      this.pad?.off();
    });
    fit();
    if (this.signature()) void this.showGiven(canvas);
  }

  private async showGiven(canvas: HTMLCanvasElement): Promise<void> {
    const size = { width: canvas.clientWidth, height: canvas.clientHeight };
    await this.pad!.fromDataURL(this.signature(), size).catch(() => this.pad?.clear());
  }
}
