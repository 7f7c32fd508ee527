using QZO.TBL;

namespace Game;

/// <summary>The monsters in the lessons about territory. No player owns them.</summary>
public static class LessonTeams
{
    [KeyOf<table_roraz>] static readonly int[] diri = [1391512, 1281132, 1061122, 1301241];

    public static List<CRorazData> Diri() => Create(diri);

    public static List<CRorazData> Mine()
    {
        var team = Create(SystemValues.LessonTeam.Select(static key => key.Value));
        team[0].SetAwakeningLevel(1);
        return team;
    }

    /// <summary>Opens the picker, with this many monsters of the team marked as in the deck.</summary>
    public static void OpenPicker(string title, int inDeck)
    {
        var team = Mine();
        UIPopupRorazEntry.Page.Open(title, "", team, (tile, roraz) =>
        {
            tile.SetData(roraz);
            tile.SetCheckBrakkaDeck(team.IndexOf(roraz) < inDeck, guard: false, curDeck: false);
        });
    }

    static List<CRorazData> Create(IEnumerable<int> keys) => [.. keys.Select(static key => new CRorazData(key, 0))];
}
