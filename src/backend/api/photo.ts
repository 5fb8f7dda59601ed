/*
 * Describes photos by path and size, with DozPhoto adding two nested SmartCrop records and Photo
 * adding rot instead.
 */
import { model, type ValueOf } from '#values/model';
import { integer, number, text } from '#values/type';

/**
 * h, w, x and y are number here, while a photo's own h and w are integer, so a crop may hold
 * fractions.
 */
export const SmartCrop = model('SmartCrop', {
  h: number,
  sig: text,
  w: number,
  x: number,
  y: number,
});
export interface SmartCrop extends ValueOf<typeof SmartCrop> {}

export const DozPhoto = model('DozPhoto', {
  h: integer,
  path: text,
  rangeSmartCrop: SmartCrop,
  squareSmartCrop: SmartCrop,
  w: integer,
});
export interface DozPhoto extends ValueOf<typeof DozPhoto> {}

export const Photo = model('Photo', {
  h: integer,
  path: text,
  rot: integer,
  w: integer,
});
export interface Photo extends ValueOf<typeof Photo> {}
