/**
 * Finds a short label in the language that the document's `lang` attribute names. There is one
 * table per language, and the keys of the English one define which words `spoken` accepts, so a
 * new word has to be there first. The attribute is read on each call, and nothing here redraws a
 * label when it changes.
 */
const words = {
  en: {
    back: 'Back',
    clear: 'Clear',
    close: 'Close',
    next: 'Next',
    page: 'Page',
    toTop: 'Back to top',
    openOutside: 'Open in browser',
  },
  fr: {
    back: 'Retour',
    clear: 'Effacer',
    close: 'Fermer',
    next: 'Suivant',
    page: 'Page',
    toTop: 'Retour en haut',
    openOutside: 'Ouvrir dans le navigateur',
  },
  de: {
    back: 'Zurück',
    clear: 'Löschen',
    close: 'Schließen',
    next: 'Weiter',
    page: 'Seite',
    toTop: 'Nach oben',
    openOutside: 'Im Browser öffnen',
  },
  es: {
    back: 'Atrás',
    clear: 'Borrar',
    close: 'Cerrar',
    next: 'Siguiente',
    page: 'Página',
    toTop: 'Volver arriba',
    openOutside: 'Abrir en el navegador',
  },
  it: {
    back: 'Indietro',
    clear: 'Cancella',
    close: 'Chiudi',
    next: 'Avanti',
    page: 'Pagina',
    toTop: 'Torna su',
    openOutside: 'Apri nel browser',
  },
  zh: {
    back: '返回',
    clear: '清除',
    close: '关闭',
    next: '下一页',
    page: '页',
    toTop: '返回顶部',
    openOutside: '在浏览器中打开',
  },
} as const;

/** What a screen reader says for marks that carry no text, in the page's language. */
export function spoken(word: keyof (typeof words)['en']): string {
  // Only the first two letters count: `de-CH` finds `de`. The cast proves nothing, as `pt` has no
  // table and falls back to English below.
  const language = document.documentElement.lang.slice(0, 2) as keyof typeof words;
  return (words[language] ?? words.en)[word];
}
