/*
 * Registers the sample views of the collection book, its monster popup and its card popup, some of
 * them with a button clicked after opening. The popups need an entry before they can show
 * anything, so each callback picks one from the game data. Overfull switches that choice to the
 * entry with the longest description.
 */
using Game;

namespace Desktop;

sealed class BookSamples : Samples
{
    public BookSamples()
    {
        Pages(EUIPage.UIArchives);
        Page<UIArchives>(after: static page => page.Node.FindBelow("Cards")!.Get<UICustomButton>()!.Click(), variant: "cards");
        Page<UIPopupArchiveRoraz>(static page => page.SetRorazData(Group()));
        // Needs at least one kind in the data that was never owned.
        Page<UIPopupArchiveRoraz>(static page =>
            page.SetRorazData(Data.GetArchiveList().Find(static group => !group.IsMet)!),
            variant: "unmet");
        Page<UIPopupArchiveRoraz>(static page => page.SetRorazData(Group()),
            static page => page.Node.FindBelow("Details")!.Get<UICustomButton>()!.Click(), "details");
        Page<UIPopupArchiveCard>(static page =>
        {
            // The popup expects a key of the best grade, hence only group 6.
            var cards = QZO.TBL.table_item.Data._list.FindAll(static row => row._item_type is >= 11 and <= 14 && row._item_group == 6);
            page.InitData((Overfull ? cards.MaxBy(static row => Data.GetBaseItem(row._key)!.strDesc.Length)! : cards[0])._key);
        });
    }

    static CArchiveRoraz Group() => Overfull
        ? Data.GetArchiveList().MaxBy(static group => new CRorazData(group.nKey, 0).m_strSkillDesc.Length)!
        : Data.GetArchiveList().Find(static group => group.IsPending())!;
}
