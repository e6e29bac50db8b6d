import type { Texts } from './texts.ts';

/** Shoppers in France and in Quebec read these texts, so use words that both understand. */
export const french: Texts = {
  all: 'Tout voir',
  menu: {
    allOf: (name) => `Tous les ${name.toLowerCase()}`,
    everythingFor: (name) => `Tout l’univers ${name.toLowerCase()}`,
  },
  carousels: {
    men: 'Nouveautés homme',
    women: 'Nouveautés femme',
    dresses: 'Des robes pour les beaux jours',
    shirts: 'Des chemises qui ont vécu',
  },

  cards: {
    denim: { eyebrow: 'Nouveau cette semaine', headline: 'Les jours denim sont là', link: 'Voir les nouveautés' },
    coast: { eyebrow: 'Nouveau cette semaine', headline: 'Parés pour tous les temps', link: 'Voir les nouveautés' },
    road: { eyebrow: 'Homme', headline: 'Rentrer par le chemin le plus long', link: 'Voir l’homme' },
    flannel: { eyebrow: 'Chemises', headline: 'La saison des carreaux', link: 'Voir les chemises' },
    kids: { eyebrow: 'Enfant', headline: 'Prêts au décollage', link: 'Voir l’enfant' },
    nextDrop: { eyebrow: 'Prochaine sortie', headline: 'Vieux jeans, seconde vie', link: 'Toutes les sorties' },
  },

  stories: {
    trucker: {
      eyebrow: 'L’icône',
      headline: 'Deux poches, sept boutons',
      link: 'Lire l’histoire',
      cover: 'La poche poitrine d’une veste en denim bleu, vue de près',
      detail: 'Un homme rentre le soir, sa veste sur l’épaule',
      copy: [
        '<h2>Née sur un quai de chargement</h2><p>Personne ne la destinait à la gloire. Il la fallait courte, pour ne pas gêner au volant, et solide, car les caisses ont des coins. Les deux coutures de devant empêchent la toile de vriller. Les autres les ont simplement trouvées belles.</p>',
        '<h2>Les dix premières années sont les plus dures</h2><p>Neuve, elle est raide. Portez-la quand même : sous la pluie, à vélo, en guise d’oreiller. Les coudes cèdent d’abord, puis le col. Et un matin, sur le dossier de la chaise, elle a votre silhouette.</p>',
        '<p><b>Entretien :</b> lavez-la rarement, à froid et à l’envers. Séchage à l’ombre.</p>',
      ],
      products: 'Trouvez la vôtre',
      shop: 'Voir les vestes en denim',
    },
    tailor: {
      eyebrow: 'L’atelier',
      headline: 'Rosa va arranger ça',
      link: 'Entrez',
      cover: 'Une couturière à sa machine devant une grande fenêtre',
      detail: 'Une pièce foncée sur un jean clair, tenue par des points blancs',
      copy: [
        '<h2>Le meilleur jean, c’est le vôtre</h2><p>Rosa répare le denim depuis vingt-deux ans. Elle a vu des genoux lâcher en cuisine, sur une planche à roulettes et une fois, dit-elle, pendant une demande en mariage. « Les gens s’excusent pour le trou. Je leur dis que c’est le plus beau. »</p>',
        '<h2>Déposé à dix heures, porté à cinq</h2><p>Ourlets, pièces, poches, bouton perdu : apportez-le le matin, repartez avec le soir. Les points décoratifs prennent plus de temps. Rosa ne se laisse pas bousculer.</p>',
      ],
      shop: 'Trouver un atelier',
    },
    selvedge: {
      eyebrow: 'De plus près',
      headline: 'Suivez le fil rouge',
      link: 'Lire l’histoire',
      cover: 'Un jean à revers, avec une lisière blanche et un fil rouge',
      detail: 'Des toiles de tous les bleus, cousues ensemble',
      copy: [
        '<h2>Retournez l’ourlet</h2><p>Un bord blanc, un fil rouge ? La toile vient d’un vieux métier étroit qui ferme lui-même ses lisières. Il tisse lentement, et jamais tout à fait droit. Aujourd’hui, rien ne se voit. Dans deux ans, si : elle se patine comme aucune autre.</p>',
        '<h2>Combien de revers ?</h2><p>Un avec des baskets. Deux avec des bottes. Aucun pour votre premier jour à la banque.</p>',
      ],
      products: 'Faits pour se patiner',
      shop: 'Voir les jeans homme',
    },
    indigo: {
      eyebrow: 'Au sortir du bain',
      headline: 'Le bleu prend son temps',
      link: 'Lire l’histoire',
      cover: 'Des toiles sur un fil, du blanc au bleu le plus sombre',
      detail: 'La poche poitrine d’une veste bleue, vue de près',
      copy: [
        '<h2>D’abord vert, puis bleu</h2><p>La toile sort verte du bain d’indigo. Le bleu vient à l’air libre : un bain pour un ciel du matin, six bains et un après-midi pour minuit. « On ne peut pas le presser », dit Meera, qui a les mains bleues depuis ses dix-neuf ans.</p>',
        '<h2>Jamais deux pareilles</h2><p>L’eau, le vent, l’heure : tout laisse une trace. Votre veste ne sera donc pas tout à fait celle de la photo. Ce sera la vôtre.</p>',
      ],
      products: 'Bleu profond',
      shop: 'Voir les vestes',
    },
    members: {
      eyebrow: 'Membres',
      headline: 'Les premiers, la nuit',
      link: 'Voir comment',
      cover: 'Quelqu’un rentre à pied à travers la ville, la nuit',
      detail: 'Une veste et des jeans sur un fil, au soleil du soir',
      copy: [
        '<h2>Vous avez la clé</h2><p>Les membres voient les nouveautés avant tout le monde et savent les premiers quand une pièce rare revient. Sans file d’attente ni mot de passe.</p>',
      ],
      shop: 'Voir vos avantages',
    },
  },
  fits: {
    eyebrow: 'Trouvez votre coupe',
    headline: 'Prenez le large',
    link: 'Voir les coupes',

    wide: { eyebrow: 'De la place', headline: 'Jambe large, taille haute', link: 'Voir les coupes larges' },
    straight: { eyebrow: 'Sans détour', headline: 'Droit de la taille à l’ourlet', link: 'Voir les coupes droites' },
    relaxed: {
      eyebrow: 'Pour les longues journées',
      headline: 'Décontracté, jamais négligé',
      link: 'Voir les coupes amples',
    },
  },

  sweepstakes: {
    rulesLink: 'Voir le règlement',
    rules: 'Sans obligation d’achat. Une participation par membre. Fin le dernier jour du mois.',
    enter: ['Gagnez un an de denim', 'Douze jeans, un par mois, pour l’un de nos membres.'],
    full: ['Vous participez déjà', 'Une fois suffit. Nous avons votre participation.'],
    success: ['Bonne chance', 'C’est noté. Si vous gagnez, nous écrirons à :'],
    error: ['Cela n’a pas marché', 'Votre participation ne nous est pas parvenue. Réessayez.'],
  },

  drops: {
    title: 'Sorties',
    live: ['En ce moment', 'De petites séries. Une fois parties, c’est fini.'],
    coming: ['Bientôt', 'Un mot, et nous vous réveillons à leur arrivée.'],
    past: ['Déjà passées', 'Celles qui vous ont échappé.'],
    shop: 'VOIR',
    indigo: ['L’atelier indigo', 'Des vestes au sortir du bain, chacune dans son bleu.'],
    wide: ['Prenez le large', 'La jambe la plus large que nous ayons jamais coupée.'],
    flannel: ['La saison des carreaux', 'Une flanelle épaisse, d’un petit tisserand.'],
    dark: ['À la nuit tombée', 'Noir sur noir. Les membres d’abord.'],
    patched: ['Seconde vie', 'De vieux jeans, découpés et recousus par nos ateliers.'],
  },

  lists: {
    men: ['Tout juste arrivé', 'Nouveautés homme'],
    women: ['Tout juste arrivé', 'Nouveautés femme'],
    dresses: ['Beaux jours', 'Robes'],
    kids: ['Enfant', 'Prêts à tout'],
  },
};
