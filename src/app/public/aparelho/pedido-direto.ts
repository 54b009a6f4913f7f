export interface RespostaDireta {
  status: number;
  /** What JSON says, or any other text as it came. */
  corpo?: unknown;
}

/** Posts to a server that knows nothing of the app, past everything that the app adds to its own requests. */
export abstract class PedidoDireto {
  /** Any answer will do; only without one it fails. */
  abstract post(url: string, corpo: object, headers: Record<string, string>): Promise<RespostaDireta>;
}
