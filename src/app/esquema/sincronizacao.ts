/** In each database that a download fills. Created by the app itself. */
export const SINCRONIZACAO = {
  id: 'INTEGER PRIMARY KEY', // row key; no row before the first full download has ended
  dataUltimaSync: 'TEXT', // day of the last full download, dd/mm/yyyy; empty when an earlier version made it
  vendedores: 'TEXT NULL', // ids of the sellers whose data came, joined by commas; null when an earlier version made it
} as const;
