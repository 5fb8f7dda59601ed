/**
 * Picks a short label by the language that the page's `lang` attribute names. A language's
 * position in this list is its index into each row of `words`, so both must keep one order: "de"
 * is at 2, and `close[2]` is "Schließen". The list in `language.ts` is ordered differently and
 * can't take this one's place.
 */
const languages = ['en', 'fr', 'de', 'es', 'it', 'zh'];

/**
 * A row needs all six entries. The `!` in `extraText` hides a gap from the type check, and a short
 * row would give undefined.
 */
const words = {
  back: ['Back', 'Retour', 'Zurück', 'Atrás', 'Indietro', '返回'],
  close: ['Close', 'Fermer', 'Schließen', 'Cerrar', 'Chiudi', '关闭'],
  grid: ['Grid', 'Grille', 'Raster', 'Cuadrícula', 'Griglia', '网格'],
  list: ['List', 'Liste', 'Liste', 'Lista', 'Elenco', '列表'],
  news: ['New', 'Nouveau', 'Neu', 'Nuevo', 'Nuovo', '新'],
  notYet: [
    'This is not available yet',
    'Pas encore disponible',
    'Noch nicht verfügbar',
    'Aún no disponible',
    'Non ancora disponibile',
    '尚未开放',
  ],
  openOutside: [
    'Open in browser',
    'Ouvrir dans le navigateur',
    'Im Browser öffnen',
    'Abrir en el navegador',
    'Apri nel browser',
    '在浏览器中打开',
  ],
  page: ['Page', 'Page', 'Seite', 'Página', 'Pagina', '页'],
  progress: ['Progress', 'Progression', 'Fortschritt', 'Progreso', 'Avanzamento', '进度'],
  tilt: [
    'Move by tilting',
    'Déplacer en inclinant',
    'Durch Neigen bewegen',
    'Mover inclinando',
    'Muovi inclinando',
    '倾斜移动',
  ],
  linkCopied: ['Link copied', 'Lien copié', 'Link kopiert', 'Enlace copiado', 'Link copiato', '链接已复制'],
  share: ['Share', 'Partager', 'Teilen', 'Compartir', 'Condividi', '分享'],
  showMature: [
    'Show mature content',
    'Afficher le contenu sensible',
    'Sensible Inhalte zeigen',
    'Mostrar contenido sensible',
    'Mostra contenuti sensibili',
    '显示敏感内容',
  ],
  showPassword: [
    'Show password',
    'Afficher le mot de passe',
    'Passwort anzeigen',
    'Mostrar contraseña',
    'Mostra password',
    '显示密码',
  ],
  toTop: ['Back to top', 'Retour en haut', 'Nach oben', 'Volver arriba', 'Torna su', '返回顶部'],
} as const;

/** What the catalogues have no text for, in the page's language: mostly the names of marks for screen readers. */
export function extraText(word: keyof typeof words): string {
  // Read afresh on each call, so no choice is remembered. A tag such as "de-CH" is cut to "de".
  const language = languages.indexOf(document.documentElement.lang.slice(0, 2));
  // A language that isn't listed, or an empty attribute, gives -1, which becomes 0 and so English.
  return words[word][Math.max(language, 0)]!;
}
