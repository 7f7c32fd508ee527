using Engine;
using Game;

namespace Tests.Journeys;

// The ways that it knows: into a mode, and from anywhere back to the lobby.
public sealed partial class RestlessHand
{
    static readonly string[] waysOut =
        ["Tap to play", "Lobby", "Leave", "Give up", "Stop and collect", "To the shop", "Next room", "Tap to go on", "Skip", "Yes", "OK", "Close", "Menu"];
    static readonly EUIPage[] lobby = [EUIPage.UILobby, EUIPage.UIMyInfo, EUIPage.UIMenuTop, EUIPage.UIMenuBottom];

    static bool IsHome => Stage.SceneName == "Scene_Lobby" && Screens.m_eCurScene == eSCENE_TYPE.LOBBY && NetManager.Instance.bInitialized
        && Enum.GetValues<EUIPage>().Where(static page => page != EUIPage.UIAlarm).All(static page => Screens.IsOpen(page) == lobby.Contains(page));

    void TryToPress(string words)
    {
        if (Pressable().Where(widget => Bears(widget, words)).ToArray() is not [_, ..] found) return;
        moves.Add($"presses {words}");
        Tap(Middle(words == "Enter" ? found[^1] : OneOf(found))); // of the stages only the first is open
        Pass(0.4f);
        Player.Within(5, static () => !Screens.IsOpen(EUIPage.UIConnectServer) && !Screens.IsOpen(EUIPage.UILoading));
    }

    /// <summary>By the back key, and where that does not count by what the screen offers. Answers that are on their way arrive meanwhile.</summary>
    void GoHome()
    {
        moves.Add("goes home");
        for (int tries = 0; tries < 150 && !(IsHome && !Player.Within(troubled ? 7 : 0.5f, static () => !IsHome)); tries++)
        {
            Look();
            if (Stage.Quitting) Restart(fromSplash: false);
            else StepHomeward(tries);
            Pass(0.5f);
        }
        Until(() => IsHome, $"the bare lobby, not {string.Join(' ', Enum.GetValues<EUIPage>().Where(Screens.IsOpen))},", 0);
        Until(() => CanPress("Adventure") && CanPress("Bag") && Clock.Scale == 1, "a lobby that answers", 1);
    }

    void StepHomeward(int tries)
    {
        if (Screens.FindUI(EUIPage.UIPopup) is UIPopup { IsActivate: true, Closable: false }) TryToPress(CanPress("Try again") ? "Try again" : "OK");
        else if (Stage.SceneName == "Scene_Loading" && CanPress("Try again")) TryToPress("Try again");
        else if (Shows("Leave the field?") || Shows("back to the lobby?")) TryToPress(CanPress("Yes") ? "Yes" : "OK");
        else if (Screens.m_bTutorial && Pressable().ToArray() is [_, ..] lit) Touch("what the lesson offers", Middle(OneOf(lit)));
        else if ((Stage.SceneName is "Scene_Game" or "Scene_Loading" || tries % 8 == 7) && waysOut.FirstOrDefault(CanPress) is { } way) TryToPress(way);
        else if (Stage.SceneName is not ("Scene_Game" or "Scene_Loading") || tries % 8 == 7) PressBack();
    }
}
