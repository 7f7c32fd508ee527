using System.Numerics;
using Engine;
using Game;

namespace Tests.Journeys;

// Presses known buttons, and finds the way back to the lobby from anywhere.
public sealed partial class RestlessHand
{
    /// <summary>
    /// Buttons that lead towards the lobby where the back key does nothing. The first ones are tried first.
    /// </summary>
    static readonly string[] exitButtons =
        [
            "Tap to play", "Lobby", "Stages", "Clans", "Leave", "Give up", "Stop and collect", "Stop",
            "To the shop", "Next room", "Tap to continue", "Skip", "Yes", "OK", "Close", "Menu", "Keep playing",
        ];
    static readonly EUIPage[] lobbyPages =
        [EUIPage.UILobby, EUIPage.UIMyInfo, EUIPage.UIMenuTop, EUIPage.UIMenuBottom];

    /// <summary>True in the lobby if no other page is open.</summary>
    static bool IsInBareLobby => Stage.SceneName == "Scene_Lobby"
        && Screens.m_eCurScene == eSCENE_TYPE.LOBBY
        && NetManager.Instance.bInitialized
        && Enum.GetValues<EUIPage>()
            .Where(static page => page != EUIPage.UIAlarm)
            .All(static page => Screens.IsOpen(page) == lobbyPages.Contains(page));

    /// <summary>Presses a button if it appears within 1.6 seconds.</summary>
    void WaitAndPress(string words)
    {
        for (int i = 0; i < 4 && !CanPress(words); i++) RunFor(0.4f);
        TryToPress(words);
    }

    /// <summary>Presses a button if there is one, and waits until the game no longer loads.</summary>
    void TryToPress(string words)
    {
        if (Pressable().Where(widget => HasTextOrName(widget, words)).ToArray() is not [_, ..] found) return;
        moves.Add($"presses {words}");
        Tap(Middle(OneOf(found)));
        RunFor(0.4f);
        Player.Within(5, static () => !Screens.IsOpen(EUIPage.UIConnectServer) && !Screens.IsOpen(EUIPage.UILoading));
    }

    /// <summary>
    /// Returns to the lobby with the back key, or with buttons where that key does nothing. Waits there for pending
    /// replies, because one may lead away again.
    /// </summary>
    void ReturnToLobby()
    {
        moves.Add("goes home");
        CheckSession();
        float replySeconds = expectsRefusals ? 7 : 0.5f;
        bool StaysInLobby() => IsInBareLobby && !Player.Within(replySeconds, static () => !IsInBareLobby);
        int maxTries = IsInLessons ? 3000 : 300;
        for (int tries = 0; tries < maxTries && !StaysInLobby(); tries++)
        {
            CheckScreen();
            if (Stage.Quitting) Restart(fromSplash: false);
            else StepTowardsLobby(tries);
            RunFor(0.5f);
        }
        var openPages = Enum.GetValues<EUIPage>().Where(Screens.IsOpen);
        Until(() => IsInBareLobby, $"a lobby without {string.Join(' ', openPages)}", 0);
        Until(() => CanPress("Adventure") && CanPress("Bag") && Clock.Scale == 1, "a lobby that can be used", 1);
    }

    /// <summary>
    /// Makes a move in a lesson, mostly the one that it shows. Seldom skips, to see more of the lessons.
    /// </summary>
    void PlayLesson()
    {
        if (IsFighting && Clock.Scale > 0 && UILobbyTutorial.Running == null) EndRoundAtRandom();
        else if (Stage.Find("pr_exmark") is { } mark && random.Next(2) == 0)
        {
            // the lesson waits until the player has walked there
            UsePointer("the marked goal", OnScreen(mark.Position with { Y = 0 }));
            RunFor(2);
        }
        else if (CanPress("Light") && random.Next(4) > 0) TryToPress("Light");
        else if (Pressable().Where(widget => !HasTextOrName(widget, "Skip") || random.Next(40) == 0).ToArray()
            is [_, ..] widgets)
        {
            var widget = OneOf(widgets);
            UsePointer(KindOf(widget), Middle(widget));
        }
        else UsePointer("anywhere", RandomPosition());
    }

    void EnterName()
    {
        TryToPress("OK"); // closes a message, which would get the keys instead of the input field
        if (TextInput.Focused == null && Stage.Find<TextInput>() is { } field) Tap(Middle(field));
        foreach (char letter in new string('\b', 24) + "Mina") Keys.Type(letter);
        Player.Step();
        foreach (string words in (string[])["Check name", "Done"]) TryToPress(words);
    }

    void StepTowardsLobby(int tries)
    {
        if (CanPress("Light")) PlayLesson();
        else if (Screens.FindUI(EUIPage.UIPopup) is UIPopup { IsActivate: true, Closable: false })
            TryToPress(CanPress("Try again") ? "Try again" : "OK");
        else if (Stage.SceneName == "Scene_Loading" && CanPress("Try again")) TryToPress("Try again");
        else if (Screens.IsOpen(EUIPage.UIPopupNickname)) EnterName();
        else if (Screens.bNoNickname && Stage.SceneName == "Scene_Loading" && !CanPress("OK"))
            TryToPress(CanPress("That's me!") ? "That's me!" : "Ziro");
        else if (Shows("back to the lobby?") && CanPress("To the lobby")) TryToPress("To the lobby");
        else if (Screens.m_bTutorial || IsInLessons && Stage.SceneName != "Scene_Loading") PlayLesson();
        // mostly fights on rather than giving up
        else if (IsFighting && Clock.Scale > 0 && tries < 30 && onwardRate > 0) EndRoundAtRandom();
        else if ((Stage.SceneName is "Scene_Game" or "Scene_Loading" || tries % 8 == 7)
            && exitButtons.FirstOrDefault(CanPress) is { } button)
            TryToPress(button);
        else if (Stage.SceneName is not ("Scene_Game" or "Scene_Loading") || tries % 8 == 7) PressBack();
    }
}
