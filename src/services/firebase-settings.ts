import type { FirebaseOptions } from 'firebase/app';

export interface FirebaseSettings extends FirebaseOptions {
  /** The public key for web pushes. */
  vapidKey?: string;
}

/** The record that Firebase gives for a web app, as JSON. Without it pushes and analytics stay silent. */
export function firebaseSettings(): FirebaseSettings | undefined {
  const text: string | undefined = import.meta.env?.VITE_FIREBASE;
  return text ? JSON.parse(text) : undefined;
}
