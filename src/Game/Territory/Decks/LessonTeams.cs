using QZO.TBL;

namespace Game;

/// <summary>The monsters with which territory is taught. Nobody owns them.</summary>
public static class LessonTeams
{
    [KeyOf<table_roraz>] static readonly int[] diri = [1391512, 1281132, 1061122, 1301241];

    public static List<CRorazData> Diri() => Made(diri);

    public static List<CRorazData> Mine()
    {
        var team = Made(SystemValues.LessonTeam.Select(static key => key.Value));
        team[0].SetAwakeningLevel(1);
        return team;
    }

    /// <summary>The picker, with so many of the team in the deck already.</summary>
    public static void OpenPicker(string title, int inDeck)
    {
        var team = Mine();
        UIPopupRorazEntry.Page.Open(title, "", team, (tile, roraz) =>
        {
            tile.SetData(roraz);
            tile.SetCheckBrakkaDeck(team.IndexOf(roraz) < inDeck, guard: false, curDeck: false);
        });
    }

    static List<CRorazData> Made(IEnumerable<int> keys) => [.. keys.Select(static key => new CRorazData(key, 0))];
}
