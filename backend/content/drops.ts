import type { DropsModule, DropTile } from '../../src/records/content.ts';
import type { SceneName } from '../pictures/editorials.ts';
import type { ContentContext } from './media.ts';
import type { Texts } from './texts/texts.ts';

/** Collections that are sold in small numbers or for a limited time. */
export function drops(context: ContentContext): DropsModule {
  const { texts } = context;
  const heading = (name: 'live' | 'coming' | 'past') => {
    const [headline_text, copy] = texts.drops[name];
    return { headline_text, copy };
  };
  const tile = (
    name: Exclude<keyof Texts['drops'], 'title' | 'shop' | 'live' | 'coming' | 'past'>,
    scene: SceneName,
    more: Partial<DropTile>,
  ): DropTile => {
    const [headline_text, copy] = texts.drops[name];
    return {
      _metadata: { uid: `drop-${name}` },
      headline_text,
      copy,
      image_video_aem: context.picture(scene),
      ...more,
    };
  };
  const to = (category: string) => ({
    cta_link_primary: {
      link_text_site: texts.drops.shop,
      link_url_app: `vell://app/shop/products/${category}`,
      link_url_site: `/c/${category}`,
    },
  });
  return {
    uid: 'drops',
    title: 'Upcoming drops',
    _content_type_uid: 'module_drops_v1',
    configure_sections: {
      section_live: heading('live'),
      section_coming_soon: heading('coming'),
      section_past: heading('past'),
    },
    tiles_live_and_past: [
      tile('indigo', 'indigo-days', { exclusivity: 'limited_edition', ...to('men_jackets') }),
      tile('wide', 'wide-open', { exclusivity: 'app_only', ...to('women_jeans') }),
      tile('flannel', 'flannel-season', {
        exclusivity: 'online_exclusive',
        cta_link_primary: { link_text_site: '', link_url_app: '', link_url_site: '' },
        sold_out: true,
        past_drop: true,
      }),
    ],
    tiles_coming_soon: [
      tile('dark', 'gold-loop', {
        exclusivity: 'gold_loop_early_access',
        push_notification_campaign_id: 'drop_after_dark',
      }),
      tile('patched', 'second-life', { push_notification_campaign_id: 'drop_second_life' }),
    ],
  };
}
