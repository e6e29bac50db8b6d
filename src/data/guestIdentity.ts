import { storedText } from '@/core/storage';

/**
 * The name under which a back end keeps something for a guest. Every country has its own: the one in use here, and a
 * copy for each country that the guest has left and may come back to.
 */
export function guestIdentity(key: string) {
  const active = storedText(key);
  const copyFor = (country: string) => storedText(`${country}_${key}`);

  return {
    get: active.get,

    /** The country's older copy goes first, or it would take the place of the new name one day. */
    async set(country: string, id: string) {
      await copyFor(country).remove();
      await active.set(id);
    },

    /** What was in use until now, and the country's own copy, which is in use from now on if there is one. */
    async restore(country: string) {
      const [id, copy] = await Promise.all([active.get(), copyFor(country).get()]);
      if (copy && copy !== id) await active.set(copy);
      return { id, copy };
    },

    async move(from: string, to: string) {
      await copyFor(from).set((await active.get()) ?? '');
      await active.set((await copyFor(to).get()) ?? '');
    },

    forgetCopy: (country: string) => copyFor(country).remove(),

    /** Never fails. */
    async clear(country: string) {
      await Promise.allSettled([copyFor(country).remove(), active.remove()]);
    },
  };
}
