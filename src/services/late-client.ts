import { afterFirstScreen } from '#platform/first-screen';

const mostWaiting = 200;
const pause = 30_000;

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
    this.waiting.push(message);
    if (this.waiting.length > mostWaiting) this.waiting.shift();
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
      // The network is away, or the user blocks such services: the next message after a while tries again.
      setTimeout(() => {
        this.isLoading = false;
      }, pause);
    }
  }
}
