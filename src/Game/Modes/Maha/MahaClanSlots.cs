/*
 * Two kinds of rows for the lists of UIMahaClanMain: one for a fortress, one for a difficulty of
 * the selected fortress. The page calls SetData for each row, which fills the linked widgets from
 * the clan or stage and its table row, and wraps the page's callback in onEnter. The click
 * handlers only run that callback, so what a tap leads to is decided in the page. Both kinds draw
 * their prizes with MahaClanMainSlot.ShowRewards.
 */
using Engine;
using QZO.TBL;
using ClanRow = QZO.TBL.table_mahatribe.Data.Values;

namespace Game;

/// <summary>
/// The numbers are those of _dungeon_type in the clan table, and the names are part of sprite
/// names: type 0 gives "Maha_Advent". Renaming or reordering a member changes which picture is
/// looked up.
/// </summary>
public enum EMahaDungeonType { Advent, DayWeek, Urgent }

/// <summary>A clan's fortress in the list: its boss, its rewards, and the time until it closes.</summary>
public class MahaClanMainSlot : ListRow
{
    /// <summary>
    /// The first of three consecutive texts, one for each _dungeon_type: type 2 reads text 8002.
    /// </summary>
    [Text(Count = 3)] const int FirstKind = 8000;
    [Text] const int EntriesLeft = 8003, ClosesIn = 108032;
    /// <summary>
    /// Indexed by _representative_type; a number outside the array gives an empty image name.
    /// </summary>
    static readonly string[] symbols = ["IconRoraz", "IconCard", "IconItem", "IconEgg"];

    [Linked] Standee boss = null!;
    [Linked] Label title = null!, kind = null!, entries = null!;
    [Linked] Sprite tag = null!, symbol = null!;
    [Linked] Layout prizes = null!;
    [Linked] Countdown time = null!;
    [Linked] UICustomButton enter = null!;
    [Linked] PriceButton open = null!;
    [Linked] Node padlock = null!;

    Action onEnter = null!;

    /// <summary>
    /// The clan's key must be in the clan table, as the row is used without a null check. OpenList
    /// ensures this by leaving out clans whose sid is 0.
    /// </summary>
    public void SetData(CMahaClan clan, Action<CMahaClan> onEnter)
    {
        this.onEnter = () => onEnter(clan);
        var row = QZO.TBL.table_mahatribe.Data.GetItem(clan.m_nTableKey)!;
        // Without m_bCountdown the entries are not limited, so only a counted clan can run out.
        bool hasEntries = !clan.m_bCountdown || clan.m_nCount > 0;
        // StagesOf puts the easiest stage first, so its boss stands for the fortress. Without a
        // stage or a boss the path is empty.
        boss.Show(UIMahaClanMain.StagesOf(clan).FirstOrDefault()?.Boss?.m_strModelPath ?? "");
        title.Text = clan.Title;
        kind.Text = TableManager.GetString(FirstKind + row._dungeon_type);
        tag.Image = $"Maha_{(EMahaDungeonType)row._dungeon_type}";
        symbol.Image = symbols.ElementAtOrDefault(row._representative_type) ?? "";
        ShowRewards(prizes, row._clear_reward_key_1,
            row._maha_preview_reward_1, row._maha_preview_reward_2, row._maha_preview_reward_3);
        // CheckMahaClanList subtracts without a lower bound, so a count of -1 is shown as 0.
        entries.Text = clan.m_bCountdown ? CommonUtil.Format(EntriesLeft, Math.Max(0, clan.m_nCount)) : "";
        time.Words = ClosesIn;
        time.Node.SetActive(clan.SecondsToClose > 0);
        time.Show(clan.SecondsToClose + 1); // times are in whole seconds: the list must not be reloaded too early
        padlock.SetActive(!clan.m_bOpen);
        // The price button and the enter button exclude each other: m_bOpen decides which of them
        // is seen.
        open.Node.SetActive(!clan.m_bOpen);
        open.Show(clan.GetOpenGoods(), clan.m_nOpenFee);
        enter.Node.SetActive(clan.m_bOpen);
        enter.SetEnable(enableCollider: true, enableBtn: hasEntries); // a tap says why it is closed
    }

    /// <summary>Shows the given items of a reward with their amounts and chances. Keys of 0 are skipped.</summary>
    public static void ShowRewards(Layout tiles, int rewardKey, params int[] itemKeys)
    {
        // An unknown reward key gives an empty array. An item key that the reward lacks is not
        // filtered out: Array.Find then passes on the default of RewardEntry.
        var rewards = TableManager.GetReward(rewardKey)?.Entries() ?? [];
        tiles.Fill(
            itemKeys.Where(static key => key != 0).Select(key => Array.Find(rewards, reward => reward.Key == key)),
            static (PrizeTile tile, RewardEntry reward) => tile.Show(reward));
    }

    void OnClickSlot() => onEnter();
    /// <summary>
    /// Has the page request the list anew, so that OpenList can drop the fortress whose time is
    /// over. The row must lie below a UIMahaClanMain.
    /// </summary>
    void OnTimeIsUp() => Node.GetInParents<UIMahaClanMain>()!.OnScheduleChanged();
}

/// <summary>A difficulty of a fortress: its possible rewards, and how many masks (an item) an entry costs.</summary>
public class MahaClanDifficultySlot : ListRow
{
    /// <summary>
    /// The difficulty's number is added to this: number 2 reads text 8006 and shows 3 of 4 stars.
    /// </summary>
    [Text(Count = 4)] const int FirstDifficulty = 8004;
    const int DifficultyCount = 4;

    [Linked] Label title = null!;
    [Linked] Stars stars = null!;
    [Linked] Layout prizes = null!;
    [Linked] Amount fee = null!;

    Action onEnter = null!;

    /// <summary>
    /// The row must be that of the clan from which the stage was made, since the rewards are read
    /// from it and not from the stage.
    /// </summary>
    public void SetData(CStageData stage, ClanRow row, Action<CStageData> onEnter)
    {
        this.onEnter = () => onEnter(stage);
        var admission = new StageAdmission(stage);
        title.Text = TableManager.GetString(FirstDifficulty + (int)stage.eDifficulty);
        stars.Show((int)stage.eDifficulty + 1, DifficultyCount);
        fee.Show(admission.PriceIcon, $"{admission.Price}");
        // Each difficulty has its own reward key and four preview items in the row. The last arm
        // takes whatever is not one of the first three, which among the stages of StagesOf is only
        // Special.
        var (rewardKey, itemKeys) = stage.eDifficulty switch
        {
            EDifficulty.Easy => (row._clear_reward_key_1,
                new[] { row._preview_item_1_1, row._preview_item_1_2, row._preview_item_1_3, row._preview_item_1_4 }),
            EDifficulty.Normal => (row._clear_reward_key_2,
                [row._preview_item_2_1, row._preview_item_2_2, row._preview_item_2_3, row._preview_item_2_4]),
            EDifficulty.High => (row._clear_reward_key_3,
                [row._preview_item_3_1, row._preview_item_3_2, row._preview_item_3_3, row._preview_item_3_4]),
            _ => (row._clear_reward_key_4,
                [row._preview_item_4_1, row._preview_item_4_2, row._preview_item_4_3, row._preview_item_4_4]),
        };
        MahaClanMainSlot.ShowRewards(prizes, rewardKey, itemKeys);
    }

    void OnClickEnter() => onEnter();
}
