using Engine;

namespace Game;

/// <summary>Today's mission at the Moon Pond: the wins in a row that it asks for, and its reward.</summary>
public class PondMission : Component
{
    [Text] const int WinsNeeded = 734, AllDone = 420;

    [Linked] Label title = null!;
    [Linked] Gauge progress = null!;
    [Linked] PrizeTile present = null!;

    /// <summary>The wins, the reward and its amount; null if the mission is done.</summary>
    public static (int Wins, CBaseItem Item, int Count)? Today =>
        TableManager.GetSystemTable(DataManager.Instance.GetPondInfo().nMissionKey) is { } row
            && DataManager.Instance.GetBaseItem(row._value_2) is { } item
            ? (row._value_1, item, row._value_3) : null;

    public void Show()
    {
        var mission = Today;
        title.Text = CommonUtil.Format(mission is null ? AllDone : WinsNeeded, mission?.Wins ?? 0);
        progress.Node.SetActive(mission is not null);
        present.Node.SetActive(mission is not null);
        if (mission is not var (wins, item, count)) return;
        progress.Show(Math.Min(DataManager.Instance.GetPondInfo().nMissionSuccessCount, wins), wins);
        present.Show(new CItemIcon(EItemIconType.Item, item.strIcon, count, item.nKey));
    }
}
