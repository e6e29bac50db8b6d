import { createStoredText } from '@/core/storage';

/**
 * The id under which a back end stores something for a guest, such as the cart. Each country has its own id: one is
 * active, and the phone keeps a copy for each country that the guest has left.
 */
export function createGuestIdStorage(key: string) {
  const active = createStoredText(key);
  const copyFor = (country: string) => createStoredText(`${country}_${key}`);

  return {
    get: active.get,

    /**
     * Stores a new id. Removes the country's old copy first, because `activateCopy` would otherwise replace the new id
     * with that copy.
     */
    async set(country: string, id: string) {
      await copyFor(country).remove();
      await active.set(id);
    },

    /** Makes the country's copy active if there is one. Returns the id that was active before, and the copy. */
    async activateCopy(country: string) {
      const [id, copy] = await Promise.all([active.get(), copyFor(country).get()]);
      if (copy && copy !== id) await active.set(copy);
      return { id, copy };
    },

    async switchCountry(from: string, to: string) {
      await copyFor(from).set((await active.get()) ?? '');
      await active.set((await copyFor(to).get()) ?? '');
    },

    forgetCopy: (country: string) => copyFor(country).remove(),

    /** Never rejects, even if the phone cannot delete the id. */
    async clear(country: string) {
      await Promise.allSettled([copyFor(country).remove(), active.remove()]);
    },
  };
}
