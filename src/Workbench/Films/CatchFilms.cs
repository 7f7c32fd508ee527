/*
 * Plays scripted catching fights and saves a sheet of pictures for each. Draw picks the wanted
 * rows of the table, and Begin enters the field and starts a fight that taps by itself.
 * FilmGallery.Shoot then steps the harness until that fight stops running, and CreateSheet lays
 * out the pictures around this moment. One harness serves the whole run, so Begin sets up the
 * field anew for each film.
 */
using Engine;
using Game;
using static Game.CatchResultType;

namespace Workbench;

/// <summary>Draws catches, from the end of the fight to the result, into the gallery's folder "catch".</summary>
static class CatchFilms
{
    const string Folder = "catch/";
    const float Interval = 0.2f;
    /// <summary>
    /// Six pictures before the end and 18 from it on, 0.2 seconds apart, span -1.2 to 3.4 seconds,
    /// so an answer after 2.6 seconds still falls inside the sheet.
    /// </summary>
    const int Before = 6, Pictures = 24;

    static readonly (string Name, bool Outside, CatchResultType Result, float Answer)[] all =
    [
        ("comes", true, SUCCESS, 0.1f), ("holds-out", true, FAIL_DEFEAT_BATTLE, 0.1f), ("late", true, SUCCESS, 2.6f),
        ("meadow-comes", false, SUCCESS, 0.1f), ("meadow-holds-out", false, FAIL_DEFEAT_BATTLE, 0.1f),
    ];

    public static void Draw(GameWindow window, string wanted, string folder)
    {
        var films = all.Where(film => (Folder + film.Name).Contains(wanted, StringComparison.OrdinalIgnoreCase))
            .ToList();
        // Returns before a harness, and with it a server, is started for nothing.
        if (films.Count == 0) return;
        Stage.Reset();
        using var harness = new GameHarness(static seconds => Stage.Step(seconds));
        foreach (var (name, outside, result, answer) in films)
        {
            var fight = Begin(harness, outside, result, answer);
            var pictures =
                FilmGallery.Shoot(window, harness.Step, () => !fight.IsRunning, Interval, Before, Pictures)!;
            GameWindow.Save(FilmGallery.CreateSheet(pictures, Crop.Small, static i => (i - Before) * Interval),
                Path.Combine(folder, Folder, name + ".png"));
        }
    }

    /// <summary>Starts to catch the nearest creature, with five taps per second.</summary>
    /// <param name="answer">Seconds from the end of the fight until the server has decided the result.</param>
    public static FightField Begin(GameHarness harness, bool outside, CatchResultType result, float answer)
    {
        harness.EnterField();
        UIManager.Instance.HideAllPopup();
        GameManagerContainer.Instance.m_SettingInfo.IsAttackAR = outside;
        var field = BrakkaAttackContainer.Instance;
        var page = UIAttackField.Existing!;
        field.SetCurrentMarkerData(page.mGPSItemBox.Markers.Where(static marker => marker.data.type == DeployVO.eType.Roraz)
            .MinBy(static marker => marker.objMarker.Position.Length())!, true);
        // The callback ignores what the fight reports: the popup shows the result from the table,
        // however the fight went.
        page.mFightField.InitUserRoraz((_, _, _) => page.CallAfter(answer, () => field.AddResultPopup(result, 120, 35, 2, 0)));
        page.OnEvent(eFieldEventType.Start_Roraz_Battle);
        page.mFightField.CallEvery(0.2f, 0.2f, page.mFightField.Tap);
        return page.mFightField;
    }
}
