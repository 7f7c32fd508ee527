/*
 * Plays one evening in a fixed order, from the title screen to a catch in the field, and records
 * it while measuring each part. Every part starts with Begin, which prints the figures of the part
 * before it and stores the new name in SoundAudit.Scene. The order matters, because a part starts
 * where the last one ended and Growth uses the monster that Shop has hatched. The pauses between
 * the presses give music, effects and silence time to be heard.
 */
using Desktop;
using Engine;
using Game;

namespace Tests.Journeys;

/// <summary>Plays an evening for <c>./workbench listen</c>, and records its sounds to a WAV file.</summary>
public sealed class EveningHeard : InTheField
{
    /// <summary>The file of the recording; null or empty to record nothing.</summary>
    static readonly string? path = Environment.GetEnvironmentVariable("LISTEN");

    /// <summary>
    /// Assigned before the first part starts, because Begin takes its measurements from it.
    /// </summary>
    Recording? recording;

    [Fact]
    public void Loudness_and_silence_of_each_scene()
    {
        // In an ordinary test run the variable is not set, and the test passes without playing
        // anything.
        if (path is not { Length: > 0 }) return;
        using var window = new GameWindow(540, 960, visible: false);
        using (recording = new(path))
        {
            // Subscribed before the first part, so that every step from the title on adds its
            // length of sound to the recording.
            Player.Stepped += () => recording.Record(Player.FrameDelta);
            Title();
            Lobby();
            Shop();
            Growth();
            Battles();
            Altar();
            Outdoors();
            // Has to come before the recording is disposed, since it still measures the last part.
            Begin(null);
        }
        SoundAudit.Scene = null;
    }

    /// <summary>
    /// Prints the measurements of the last part, and begins the next one; null to end the last one only.
    /// </summary>
    void Begin(string? scene)
    {
        // Nothing is printed at the first call, as no part has ended yet.
        if (SoundAudit.Scene != null)
            TestContext.Current.TestOutputHelper!.WriteLine($"{SoundAudit.Scene,-14} {recording!.Measure()}");
        SoundAudit.Scene = scene;
    }

    void Title()
    {
        Begin("title");
        GamePlayer.Instance.ReturnToLoading();
        Press("Close");
        RunFor(25);
        Press("Tap to play");
    }

    void Lobby()
    {
        Begin("lobby");
        RunFor(40);
        foreach (string page in (string[])["Bag", "Collection", "Missions"])
        {
            Press(page);
            RunFor(3);
            Back();
            RunFor(1);
        }
    }

    void Shop()
    {
        Begin("shop, egg");
        Press("Shop");
        RunFor(20);
        Press("Roraz eggs");
        RunFor(4);
        Press("Premium egg ×1");
        Press("Buy");
        RunFor(3);
        Press("Tap the egg!");
        RunFor(8);
        Player.EnterLobby();
    }

    void Growth()
    {
        Begin("growth");
        Press("OK"); // closes the lobby's greeting for the hatched monster
        var monster = Deck.Slots[1]!;
        var materials = GrowthCost.OfGrade(monster)!.listMaterial;
        // Grants just the materials and amounts that the next grade costs, so that the monster can
        // be raised without collecting them.
        EditAccount(server => materials.ForEach(material => server.AddItem(material.nItemKey, material.nVolume)));
        OpenFirstStage();
        PressSlot(1);
        foreach (string step in (string[])["Raise", "Awaken", "Feed it", "OK", "Upgrade", "Upgrade"])
        {
            Press(step);
            RunFor(2);
        }
        Player.EnterLobby();
    }

    void Battles()
    {
        Begin("won by hand");
        Press("Adventure");
        RunFor(3);
        Enter("1-1");
        Press(Data.GetHelperList()[0].strNickname);
        Press("Start!");
        // Fight is more than a condition: each time Until evaluates it, it may also tap. That is
        // how the battle gets played.
        Until(Fight<UIAdventureResult>, "the result", 400);
        Begin("result");
        RunFor(9);

        Begin("won on auto");
        Press("Next stage");
        UntilFighting();
        Press("Auto");
        Press("Speed");
        Until(Fight<UIAdventureResult>, "the result", 400);
        RunFor(9);

        Begin("lost");
        Press("Next stage");
        UntilFighting();
        RunFor(8);
        // Forces the defeat after eight seconds of battle, as the team might win otherwise.
        EndRound(win: false);
        Press("Give up");
        RunFor(5);
        Player.EnterLobby();
    }

    void Altar()
    {
        Begin("altar");
        Press("Altar");
        Press("Search");
        See("Altar battle");
        RunFor(3);
        Press("Start");
        Until(Fight<UIAltarResult>, "the result", 400);
        RunFor(6);
        Player.EnterLobby();
    }

    /// <summary>
    /// Fights as an experienced player: taps each portrait that is ready, and again when the ring meets the band.
    /// </summary>
    bool Fight<TResult>() where TResult : ResultPageBase
    {
        // Checked first, because the battle no longer counts as fighting once the result is shown,
        // and the next line would then return false for ever.
        if (Stage.Find<TResult>() is { IsActivate: true }) return true;
        if (BattleManager.Existing is not { IsFighting: true } battle) return false;
        // The ring comes before the portraits, as its tap has to fall in the perfect range.
        // Otherwise a portrait is tried only on every 40th frame, which keeps the taps apart.
        if (battle.SkillUse.Circle is { IsOpen: true, Progress: >= TimingCircle.PerfectFrom }) Tap(default);
        else if (Clock.Frame % 40 == 0)
        {
            var ready = Pressable().FirstOrDefault(static widget =>
                widget.Get<UIBattlePortait>() is { Owner_roraz.activeSkill.IsReady: true });
            if (ready != null) Tap(Middle(ready));
        }
        return false;
    }

    void Outdoors()
    {
        Begin("field");
        EnterField();
        BeLucky();
        Keys.Report(Key.W, true);
        RunFor(15);
        // The key stays down until it is reported as released, so the ten seconds after this are
        // heard standing still.
        Keys.Report(Key.W, false);
        RunFor(10);

        Begin("catch");
        var wild = Nearest(DeployVO.eType.Roraz);
        StandBefore(wild.objMarker.Position);
        TapMarker(wild);
        Press("Catch");
        // Taps about twelve times per second of play until the fight is over, however long the
        // monster resists.
        while (Page.mFightField.IsRunning)
        {
            Tap(default);
            RunFor(0.08f);
        }
        Press("Tap to continue");
        Until(static () => Field.TakesTaps, "the open field");
    }
}
