/*
 * Brings the game back to the bare lobby from whatever page, battle or lesson the random moves
 * have left it in. GoHome repeats small steps: StepHomeward picks one by what the screen shows,
 * the game runs on for half a second, and IsHome is tested again. Buttons are found by their
 * words, and TryToPress does nothing if there is none, so a step without effect only costs a try.
 */
using System.Numerics;
using Engine;
using Game;

namespace Tests.Journeys;

// The ways that it knows: into a mode, and from anywhere back to the lobby.
public sealed partial class RestlessHand
{
    /// <summary>
    /// The order is the priority: StepHomeward presses the first that can be pressed, so "Leave"
    /// goes before "OK" if both are there.
    /// </summary>
    static readonly string[] waysOut =
        [
            "Tap to play", "Lobby", "Stages", "Clans", "Leave", "Give up", "Stop and collect", "Stop",
            "To the shop", "Next room", "Tap to continue", "Skip", "Yes", "OK", "Close", "Menu", "Keep playing",
        ];
    static readonly EUIPage[] lobby = [EUIPage.UILobby, EUIPage.UIMyInfo, EUIPage.UIMenuTop, EUIPage.UIMenuBottom];

    /// <summary>
    /// Compares in both directions: a closed lobby page counts against it as much as a foreign open
    /// one. UIAlarm may be either.
    /// </summary>
    static bool IsHome => Stage.SceneName == "Scene_Lobby" && Screens.m_eCurScene == eSCENE_TYPE.LOBBY && NetManager.Instance.bInitialized
        && Enum.GetValues<EUIPage>()
            .Where(static page => page != EUIPage.UIAlarm)
            .All(static page => Screens.IsOpen(page) == lobby.Contains(page));

    void WaitAndPress(string words)
    {
        for (int looks = 0; looks < 4 && !CanPress(words); looks++) RunFor(0.4f);
        TryToPress(words);
    }

    void TryToPress(string words)
    {
        // Returns before anything is logged, so the moves name only buttons that were there. Of
        // several matches, one is chosen at random.
        if (Pressable().Where(widget => Bears(widget, words)).ToArray() is not [_, ..] found) return;
        moves.Add($"presses {words}");
        Tap(Middle(OneOf(found)));
        RunFor(0.4f);
        // The result is dropped: a longer load does not fail here, and the caller goes on.
        Player.Within(5, static () => !Screens.IsOpen(EUIPage.UIConnectServer) && !Screens.IsOpen(EUIPage.UILoading));
    }

    /// <summary>
    /// By the back key, and where that does not count by what the screen offers. Answers that are on their way arrive
    /// meanwhile.
    /// </summary>
    void GoHome()
    {
        moves.Add("goes home");
        AskForSession();
        // One look at the lobby is not enough, as a late reply may still open a page. It has to
        // last for the whole wait.
        bool StaysHome() => IsHome && !Player.Within(troubled ? 7 : 0.5f, static () => !IsHome);
        // Each try runs at least 0.5 seconds, so 300 tries are at least 150 seconds of play.
        int most = IsAtSchool ? 3000 : 300;
        for (int tries = 0; tries < most && !StaysHome(); tries++)
        {
            Look();
            if (Stage.Quitting) Restart(fromSplash: false);
            else StepHomeward(tries);
            RunFor(0.5f);
        }
        // The loop also ends when its tries run out, so the lobby is checked once more.
        Until(() => IsHome, $"the bare lobby, not {string.Join(' ', Enum.GetValues<EUIPage>().Where(Screens.IsOpen))},", 0);
        Until(() => CanPress("Adventure") && CanPress("Bag") && Clock.Scale == 1, "a lobby that answers", 1);
    }

    /// <summary>Mostly as the lesson shows it. It seldom skips, or it would see little of them.</summary>
    void Learn()
    {
        if (IsFighting && Clock.Scale > 0 && UILobbyTutorial.Running == null) Decide();
        else if (Stage.Find("pr_exmark") is { } mark && random.Next(2) == 0) // a walk
        {
            Touch("the marked goal", OnScreen(mark.Position with { Y = 0 }));
            RunFor(2);
        }
        else if (CanPress("Light") && random.Next(4) > 0) TryToPress("Light");
        else if (Pressable().Where(widget => !Bears(widget, "Skip") || random.Next(40) == 0).ToArray() is [_, ..] offered)
        {
            var widget = OneOf(offered);
            Touch(Kind(widget), Middle(widget));
        }
        else Touch("anywhere", Anywhere());
    }

    void GiveName()
    {
        TryToPress("OK"); // a message over the field would have the keys
        if (TextInput.Focused == null && Stage.Find<TextInput>() is { } field) Tap(Middle(field));
        // The backspaces come first, to clear up to 24 letters of an earlier name.
        foreach (char letter in new string('\b', 24) + "Mina") Keys.Type(letter);
        Player.Step();
        foreach (string words in (string[])["Check name", "Done"]) TryToPress(words);
    }

    /// <summary>
    /// The first case that fits wins. Outside the game and loading scenes the back key is usual,
    /// but tries 7, 15, 23 and so on prefer a button. Within those two scenes buttons come first,
    /// and the back key has its turn only on these tries.
    /// </summary>
    void StepHomeward(int tries)
    {
        if (CanPress("Light")) Learn();
        else if (Screens.FindUI(EUIPage.UIPopup) is UIPopup { IsActivate: true, Closable: false })
            TryToPress(CanPress("Try again") ? "Try again" : "OK");
        else if (Stage.SceneName == "Scene_Loading" && CanPress("Try again")) TryToPress("Try again");
        else if (Screens.IsOpen(EUIPage.UIPopupNickname)) GiveName();
        else if (Screens.bNoNickname && Stage.SceneName == "Scene_Loading" && !CanPress("OK"))
            TryToPress(CanPress("That's me!") ? "That's me!" : "Ziro");
        else if (Shows("back to the lobby?") && CanPress("To the lobby")) TryToPress("To the lobby");
        else if (Screens.m_bTutorial || IsAtSchool && Stage.SceneName != "Scene_Loading") Learn();
        else if (IsFighting && Clock.Scale > 0 && tries < 30 && eagerness > 0) Decide();
        else if ((Stage.SceneName is "Scene_Game" or "Scene_Loading" || tries % 8 == 7)
            && waysOut.FirstOrDefault(CanPress) is { } way)
            TryToPress(way);
        else if (Stage.SceneName is not ("Scene_Game" or "Scene_Loading") || tries % 8 == 7) PressBack();
    }
}
