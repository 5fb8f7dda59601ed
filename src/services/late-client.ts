import { afterFirstScreen } from '#platform/first-screen';

const mostWaiting = 200;

/** A package that the first screen does without. What is asked of it before it has loaded waits for it. */
export class LateClient<Client> {
  private client: Client | undefined;
  private waiting: ((client: Client) => void)[] = [];
  private isLoading = false;

  constructor(private readonly load: () => Promise<Client>) {
    void this.fetch();
  }

  tell(message: (client: Client) => void) {
    if (this.client) {
      message(this.client);
      return;
    }
    if (this.waiting.length < mostWaiting) this.waiting.push(message);
    void this.fetch();
  }

  private async fetch() {
    if (this.isLoading) return;
    this.isLoading = true;
    try {
      await afterFirstScreen();
      const client = await this.load();
      this.client = client;
      for (const message of this.waiting) message(client);
      this.waiting = [];
    } catch {
      // Most likely the network is away: the next message tries again.
      this.isLoading = false;
    }
  }
}
