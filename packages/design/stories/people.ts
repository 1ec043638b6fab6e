/** The people of every story. All invented. */
export const persona = { firstName: 'Grażyna', lastName: 'Kowalska', email: 'grazyna@wp.pl' };

/** First names; only the lead trainer has a photo. */
export const trainers = { lead: 'Melvora', second: 'Kinga', third: 'Beata' };

/** Names and addresses that test the room on a small phone. */
export const longNames = {
  lastName: 'Wiśniewska-Brzęczyszczykiewicz',
  twoFirstNames: 'Aleksandra Franciszka',
  oneFirstName: 'Przemysławianna',
  email: 'aleksandra.wisniewska-brzeczyszczykiewicz@onet.pl',
};
