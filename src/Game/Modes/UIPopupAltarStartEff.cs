using Engine;

namespace Game;

/// <summary>Before two decks meet: their cards fly in, the mark grows between them, and the battle begins.</summary>
public class UIPopupAltarStartEff : UIBase
{
    const float Before = 0.5f, Shown = 2, Flight = 0.35f, CardWidth = 1120, Drift = 14;

    /// <summary>Where a card is beyond the window's edge.</summary>
    static float Outside => (Camera.ScreenWidth + CardWidth) / 2;

    [Linked] DeckInfoSlot m_Player = null!, m_Match = null!;
    [Linked] Standee m_PlayerLeader = null!, m_MatchLeader = null!;
    [Linked] Node m_goVS = null!;
    [Linked] Sprite[] m_texNum = [];

    /// <summary>Against the match player, who is set before.</summary>
    /// <param name="isLandDiri">The land's keeper is no player, so there are no ranks to compare.</param>
    /// <param name="then">In place of entering the battle, for one that is running.</param>
    public static void Open(EBattleType type, ERorazDeckType deckType, int deckIndex, bool isLandDiri = false, Action? then = null)
    {
        UIManager.Instance.m_eCurrBattleType = type;
        var page = UIManager.Instance.GetUI<UIPopupAltarStartEff>()!;
        page.Show(true);
        page.SetInfo(deckType, deckIndex, isLandDiri);
        page.StopAllRoutines();
        page.StartRoutine(page.StartAction(then ?? (() => Scene_Game.Enter(type))));
    }

    void SetInfo(ERorazDeckType deckType, int deckIndex, bool isLandDiri)
    {
        var user = m_DataManager.GetMatchPlayer() ?? new();
        var deck = deckType == ERorazDeckType.Attack ? m_DataManager.GetBrakkaDeck() : m_DataManager.GetDeck(deckType, deckIndex);
        m_Player.SetMyDeckInfo(deckType, deckIndex, callback: false, isLandDiri);
        m_Match.SetUserDeckInfo(user, deckIndex, callback: false, deckType, isLandDiri);
        m_PlayerLeader.Show(deck?.Slots[0]?.m_strModelPath ?? "");
        m_MatchLeader.Show(user.listRoraz.FirstOrDefault()?.m_strModelPath ?? "");
        bool inPond = m_UIManager.m_eCurrBattleType == EBattleType.PondMoon;
        foreach (var number in m_texNum) number.Image = inPond ? $"Icon_{deckIndex + 1}" : "";
        if (!inPond) return;
        m_Player.SetHideGrade();
        m_Match.SetHideGrade();
    }

    IEnumerator<Wait> StartAction(Action finish)
    {
        m_goVS.LocalScale = default;
        MoveCards(-Outside, 0, Ease.Linear);
        yield return Wait.Seconds(Before);
        m_SoundManager.PlaySFX(GameSoundManager.GameSound.ef_maching);
        MoveCards(-Drift, Flight, Ease.OutCubic);
        yield return Wait.Seconds(Flight);
        MoveCards(Drift, Shown - Flight, Ease.Linear);
        Tween.Scale(m_goVS, System.Numerics.Vector3.One, Flight).With(Ease.OutBack);
        yield return Wait.Seconds(Shown - Flight);
        if (Scene_Game.Instance != null) // elsewhere all of it stays until the scene has gone
        {
            MoveCards(Outside, Flight, Ease.InCubic);
            Tween.Scale(m_goVS, default, Flight).With(Ease.InCubic);
            yield return Wait.Seconds(Flight);
        }
        finish();
        if (Scene_Game.Instance == null) yield break;
        yield return Wait.Frame; // by then the field is ready for the new opponent
        Show(false);
    }

    /// <summary>The player's card goes there, the opponent's the other way.</summary>
    void MoveCards(float x, float seconds, Ease ease)
    {
        foreach (var (card, to) in (ReadOnlySpan<(Node, float)>)[(m_Player.Node, x), (m_Match.Node, -x)])
        {
            Tween.Stop(card);
            if (seconds > 0) Tween.MoveX(card, to, seconds).With(ease);
            else card.LocalPosition = card.LocalPosition with { X = to };
        }
    }
}
