/*
 * Registers sample views of the archive and its popups, for which it gathers data that shows them
 * well. The constructor pairs a page with a lambda that fills it and, where a tab must be opened,
 * one that clicks its button. UsesMaxValues switches the choices to the longest texts, to test the
 * layout.
 */
using Game;
using QZO.TBL;

namespace Workbench;

sealed class BookSamples : Samples
{
    const int BestCardGrade = 6;

    public BookSamples()
    {
        AddPages(EUIPage.UIArchives);
        AddPage<UIArchives>(after: static page => page.Node.FindBelow("Cards")!.Get<UICustomButton>()!.Click(),
            variant: "cards");
        AddPage<UIArchives>(static _ => Achieve(),
            static page => page.Node.FindBelow("Achievements")!.Get<UICustomButton>()!.Click(), "achievements");
        AddPage<UIPopupArchiveRoraz>(static page => page.SetRorazData(Group()));
        AddPage<UIPopupArchiveRoraz>(static page => page.SetRorazData(Group()),
            static page => page.Node.FindBelow("Details")!.Get<UICustomButton>()!.Click(), "details");
        AddPage<UIPopupArchiveCard>(static page =>
        {
            var bestCards = table_item.Data._list.FindAll(static row =>
                CommonUtil.GetItemCategory(row._item_type) == EItemCategory.Card && row._item_group == BestCardGrade);
            // The longest description tests the text field; otherwise the first card of the grade
            // will do, so the table must hold at least one.
            var card = UsesMaxValues
                ? bestCards.MaxBy(static row => Data.GetBaseItem(row._key)!.strDesc.Length)!
                : bestCards[0];
            page.InitData(card._key);
        });
    }

    /// <summary>Adds achievements in every state: in progress, with a reward to collect, and completed.</summary>
    static void Achieve()
    {
        // The shared list is emptied and refilled in place, so what it held before is gone.
        var steps = Data.GetAchievementList();
        steps.Clear();
        steps.AddRange(table_daily_mission.Data._list.Select(static row => new CAchievement(new()
        {
            _key = row._key, _text_key = row._text_key, _desc_key = row._text_key, _ach_type = (byte)row._key,
            _type_count = 20, _raward_type = (short)row._reward_type, _reward_key = row._reward_value,
        })));
        foreach (var (i, step) in steps.Index())
        {
            // Of every three, the first stands at 7 of 20, the second at 20 of 20 with its reward
            // waiting, and the third has its reward received too.
            step.SetCount(i % 3 == 0 ? 7 : 20);
            if (i % 3 == 2) step.SetRecvReward();
        }
    }

    static CArchiveRoraz Group() => UsesMaxValues
        ? Data.GetArchiveList().MaxBy(static group => new CRorazData(group.nKey, 0).m_strSkillDesc.Length)!
        : Data.GetArchiveList().Find(static group => group.CanCollect())!;
}
