/*
 * Two pipes that write dates in the pt-BR format, the second differing only in its default
 * pattern, which adds the time.
 */
import { formatDate } from '@angular/common';
import { Pipe, type PipeTransform } from '@angular/core';

/** A date without a time is that day, wherever the device is. */
@Pipe({ name: 'formatDate' })
export class FormatDatePipe implements PipeTransform {
  transform(data: string | Date | null | undefined, formato = 'dd/MM/yyyy'): string {
    // Null, undefined and an empty string all give an empty text.
    return data ? formatDate(data, formato, 'pt-BR') : '';
  }
}

@Pipe({ name: 'formatDateTime' })
export class FormatDateTimePipe extends FormatDatePipe implements PipeTransform {
  override transform(data: string | Date | null | undefined, formato = 'dd/MM/yyyy  HH:mm:ss'): string {
    return super.transform(data, formato);
  }
}
