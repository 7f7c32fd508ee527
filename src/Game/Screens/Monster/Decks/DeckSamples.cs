using Game;

namespace Desktop;

sealed class DeckSamples : Samples
{
    [Text] const int CostsTooMuch = 578, SendOff = 531, Precious = 604, ForGood = 605;

    static CRorazDeckData Deck => Data.GetDeck(ERorazDeckType.Stage, 0)!;

    public DeckSamples()
    {
        Page<UIPopupRorazEntry>(static page => page.OpenEntry(new DeckPlace(Deck, 1)));
        Page<UIPopupRorazEntry>(static page => page.OpenEntry(Words(Data.GetInvenItemList(EItemCategory.Item).Select(static item => item.strName))),
            variant: "mango");
        Page<UIPopupSkillOrder>(static page =>
        {
            Deck.SetSkillOrder(Overfull, 2, Overfull ? 4 : 0, 1, Overfull ? 3 : 0);
            page.SetDeckInfo(Deck);
            Deck.ResetSkillOrder();
        });
        Page<UIPopupInvenConfirm>(static page => page.SetNoticeMsg(Words(CostsTooMuch)));
        Page<UIPopupInvenConfirm>(static page => page.SetConfirmMsg(Words(Precious), Words(ForGood), Words(SendOff)), variant: "asking");
    }
}
