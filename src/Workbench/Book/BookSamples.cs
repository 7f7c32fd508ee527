using Game;

namespace Workbench;

sealed class BookSamples : Samples
{
    public BookSamples()
    {
        Pages(EUIPage.UIArchives);
        Page<UIArchives>(after: static page => page.Node.FindBelow("Cards")!.Get<UICustomButton>()!.Click(), variant: "cards");
        Page<UIArchives>(static _ => Data.InitAchievement(Achieved()),
            static page => page.Node.FindBelow("Achievements")!.Get<UICustomButton>()!.Click(), "achievements");
        Page<UIPopupArchiveRoraz>(static page => page.SetRorazData(Group()));
        Page<UIPopupArchiveRoraz>(static page =>
            page.SetRorazData(Data.GetArchiveList().Find(static group => !group.IsMet)!),
            variant: "unmet");
        Page<UIPopupArchiveRoraz>(static page => page.SetRorazData(Group()),
            static page => page.Node.FindBelow("Details")!.Get<UICustomButton>()!.Click(), "details");
        Page<UIPopupArchiveCard>(static page =>
        {
            var cards = QZO.TBL.table_item.Data._list.FindAll(static row => row._item_type is >= 11 and <= 14 && row._item_group == 6);
            page.InitData((Overfull ? cards.MaxBy(static row => Data.GetBaseItem(row._key)!.strDesc.Length)! : cards[0])._key);
        });
    }

    /// <summary>In every state: a reward that waits, one still to be earned, a chain that is done with.</summary>
    static List<AccountAchievementVO> Achieved() =>
    [
        .. QZO.TBL.table_achievement.Data._list.GroupBy(static step => (int)step._ach_type).Select(static chain => new AccountAchievementVO
        {
            ach_type = chain.Key,
            ach_count = Overfull || chain.Key % 5 == 0 ? 9999 : chain.Key,
            recv_list = chain.Key == 5 || Overfull ? chain.Select(static step => step._key).SkipLast(Overfull ? 1 : 0).ToList() : [],
        }),
    ];

    static CArchiveRoraz Group() => Overfull
        ? Data.GetArchiveList().MaxBy(static group => new CRorazData(group.nKey, 0).m_strSkillDesc.Length)!
        : Data.GetArchiveList().Find(static group => group.IsPending())!;
}
