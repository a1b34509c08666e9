import { Pipe, type PipeTransform } from '@angular/core';

/** A phone number that only its owner recognises. */
@Pipe({ name: 'censoredPhone' })
export class CensoredPhonePipe implements PipeTransform {
  transform(phone: string | null | undefined): string {
    return phone ? `XXX-XXX-${phone.slice(-4)}` : 'your phone';
  }
}
