import type { Texts } from './texts.ts';

export const german: Texts = {
  all: 'Alle ansehen',
  menu: { allOf: (name) => `Alle ${name}`, everythingFor: (name) => `Alles für ${name}` },
  carousels: {
    men: 'Neu für Herren',
    women: 'Neu für Damen',
    dresses: 'Kleider für warme Tage',
    shirts: 'Hemden mit Vergangenheit',
  },

  cards: {
    denim: { eyebrow: 'Neu diese Woche', headline: 'Zeit für Denim', link: 'Neuheiten ansehen' },
    coast: { eyebrow: 'Neu diese Woche', headline: 'Für jedes Wetter angezogen', link: 'Neuheiten ansehen' },
    road: { eyebrow: 'Herren', headline: 'Nimm den langen Heimweg', link: 'Zur Herrenmode' },
    flannel: { eyebrow: 'Hemden', headline: 'Flanellwetter', link: 'Hemden ansehen' },
    kids: { eyebrow: 'Kinder', headline: 'Bereit zum Abheben', link: 'Zur Kindermode' },
    nextDrop: { eyebrow: 'Nächster Drop', headline: 'Alte Jeans, zweites Leben', link: 'Alle Drops' },
  },

  stories: {
    trucker: {
      eyebrow: 'Der Klassiker',
      headline: 'Zwei Taschen, sieben Knöpfe',
      link: 'Zur Geschichte',
      cover: 'Die Brusttasche einer blauen Truckerjacke aus der Nähe',
      detail: 'Ein Mann geht abends nach Hause, die Jacke über der Schulter',
      copy: [
        '<h2>Gemacht für die Laderampe</h2><p>Berühmt werden sollte sie nie. Kurz musste sie sein, damit sie hinterm Lenkrad nicht stört, und robust, denn Kisten haben Kanten. Die zwei Nähte vorn halten den Stoff in Form. Dass sie gut aussehen, fiel erst den anderen auf.</p>',
        '<h2>Die ersten zehn Jahre sind die härtesten</h2><p>Neu ist sie steif. Trag sie trotzdem: im Regen, auf dem Rad, als Kopfkissen. Erst geben die Ellbogen nach, dann der Kragen. Und eines Morgens hängt sie über dem Stuhl und sieht aus wie du.</p>',
        '<p><b>Pflege:</b> selten waschen, kalt und auf links. Im Schatten trocknen.</p>',
      ],
      products: 'Finde deine',
      shop: 'Truckerjacken ansehen',
    },
    tailor: {
      eyebrow: 'Schneiderei',
      headline: 'Rosa kriegt das hin',
      link: 'Komm rein',
      cover: 'Eine Schneiderin an der Nähmaschine vor einem großen Fenster',
      detail: 'Ein dunkler Flicken auf heller Jeans, gehalten von weißen Stichen',
      copy: [
        '<h2>Die beste Jeans ist die, die du hast</h2><p>Seit zweiundzwanzig Jahren flickt Rosa Denim. Sie hat Knie gesehen, die in der Küche nachgaben, auf dem Skateboard und einmal, sagt sie, bei einem Heiratsantrag. „Alle entschuldigen sich für das Loch. Dabei ist es das Beste daran.“</p>',
        '<h2>Um zehn gebracht, um fünf getragen</h2><p>Säume, Flicken, Taschen, ein verlorener Knopf: Bring sie morgens vorbei und trag sie abends nach Hause. Zierstiche dauern länger. Rosa lässt sich nicht hetzen.</p>',
      ],
      shop: 'Schneiderei finden',
    },
    selvedge: {
      eyebrow: 'Genau hingesehen',
      headline: 'Immer der roten Linie nach',
      link: 'Zur Geschichte',
      cover: 'Hochgekrempelte Jeans mit weißer Webkante und rotem Faden',
      detail: 'Denim in vielen Blautönen, aneinandergenäht',
      copy: [
        '<h2>Krempel mal hoch</h2><p>Eine weiße Kante mit rotem Faden? Dann kommt der Stoff von einem schmalen alten Webstuhl, der seine Kanten selbst schließt. Er webt langsam und nie ganz gleichmäßig. Heute sieht man das nicht. In zwei Jahren schon, wenn die Jeans ausbleicht wie keine andere.</p>',
        '<h2>Wie oft umschlagen?</h2><p>Einmal zu Sneakern. Zweimal zu Stiefeln. Gar nicht am ersten Tag in der Bank.</p>',
      ],
      products: 'Wird immer schöner',
      shop: 'Herrenjeans ansehen',
    },
    indigo: {
      eyebrow: 'Aus dem Farbbad',
      headline: 'Blau braucht Zeit',
      link: 'Zur Geschichte',
      cover: 'Stoffbahnen auf der Leine, von Weiß bis zum dunkelsten Blau',
      detail: 'Die Brusttasche einer blauen Jacke aus der Nähe',
      copy: [
        '<h2>Erst grün, dann blau</h2><p>Grün kommt der Stoff aus dem Indigobad. Blau wird er an der Luft: einmal tauchen für Morgenhimmel, sechsmal und einen Nachmittag lang für Mitternacht. „Antreiben lässt er sich nicht“, sagt Meera, die blaue Hände hat, seit sie neunzehn ist.</p>',
        '<h2>Keine wie die andere</h2><p>Das Wasser, der Wind, die Stunde: Alles hinterlässt Spuren. Deine Jacke wird also nicht ganz die auf dem Bild sein. Sondern deine.</p>',
      ],
      products: 'Tiefblau',
      shop: 'Zu den Jacken',
    },
    members: {
      eyebrow: 'Mitglieder',
      headline: 'Nachts zuerst dran',
      link: 'So geht’s',
      cover: 'Jemand geht nachts durch die Stadt nach Hause',
      detail: 'Jacke und Jeans auf der Leine in der Abendsonne',
      copy: [
        '<h2>Du hast den Schlüssel</h2><p>Mitglieder sehen Neues vor allen anderen und erfahren zuerst, wenn etwas Seltenes zurückkommt. Ohne Schlange, ohne Losungswort.</p>',
      ],
      shop: 'Deine Vorteile',
    },
  },
  fits: {
    eyebrow: 'Finde deine Passform',
    headline: 'Weit und breit',
    link: 'Passformen ansehen',

    wide: { eyebrow: 'Viel Platz', headline: 'Weites Bein, hoher Bund', link: 'Weite Jeans ansehen' },
    straight: { eyebrow: 'Ohne Umwege', headline: 'Gerade vom Bund bis zum Saum', link: 'Gerade Jeans ansehen' },
    relaxed: { eyebrow: 'Für lange Tage', headline: 'Lässig, nie nachlässig', link: 'Lässige Jeans ansehen' },
  },

  sweepstakes: {
    rulesLink: 'Teilnahmebedingungen',
    rules: 'Ohne Kaufzwang. Eine Teilnahme pro Mitglied. Endet am letzten Tag des Monats.',
    enter: ['Gewinne ein Jahr Denim', 'Zwölf Jeans, jeden Monat eine, für eins unserer Mitglieder.'],
    full: ['Du bist schon dabei', 'Einmal reicht. Wir haben deine Teilnahme.'],
    success: ['Viel Glück', 'Du bist dabei. Wenn du gewinnst, schreiben wir an:'],
    error: ['Das hat nicht geklappt', 'Deine Teilnahme kam nicht an. Versuch es noch einmal.'],
  },

  drops: {
    title: 'Drops',
    live: ['Jetzt da', 'Kleine Auflagen. Weg ist weg.'],
    coming: ['Demnächst', 'Ein Wort, und wir wecken dich, wenn sie da sind.'],
    past: ['Vorbei', 'Die dir entwischt sind.'],
    shop: 'ANSEHEN',
    indigo: ['Die Indigo-Werkstatt', 'Truckerjacken aus dem Farbbad, jede in ihrem eigenen Blau.'],
    wide: ['Weit und breit', 'Das weiteste Bein, das wir je geschnitten haben.'],
    flannel: ['Flanellwetter', 'Schwere Karos aus einer kleinen Weberei.'],
    dark: ['Nach Einbruch der Nacht', 'Schwarz auf Schwarz. Mitglieder zuerst.'],
    patched: ['Zweites Leben', 'Alte Jeans, zerschnitten und neu zusammengenäht von unseren Schneidern.'],
  },

  lists: {
    men: ['Gerade da', 'Neu für Herren'],
    women: ['Gerade da', 'Neu für Damen'],
    dresses: ['Warme Tage', 'Kleider'],
    kids: ['Kinder', 'Zu allem bereit'],
  },
};
