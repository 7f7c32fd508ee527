using Engine;

namespace Game;

/// <summary>The animation before a battle of two decks: their cards fly in, and "VS" grows between them.</summary>
public class UIPopupAltarStartEff : UIBase
{
    const float StartDelay = 0.5f, Duration = 2, FlightTime = 0.35f, CardWidth = 1120, Drift = 14;

    /// <summary>The distance from the centre at which a card is just outside the window.</summary>
    static float OffscreenX => (Camera.ScreenWidth + CardWidth) / 2;

    [Linked] DeckInfoSlot m_Player = null!, m_Match = null!;
    [Linked] Standee m_PlayerLeader = null!, m_MatchLeader = null!;
    [Linked] Node m_goVS = null!;
    [Linked] Sprite[] m_texNum = [];

    /// <summary>Plays the animation for a battle against the match player, who must be set before.</summary>
    /// <param name="isLandDiri">True if Diri guards the land: that is no player, so no ranks are compared.</param>
    /// <param name="onEnd">Called at the end instead of entering the battle, if one is running already.</param>
    public static void Open(EBattleType type, ERorazDeckType deckType, int deckIndex, bool isLandDiri = false,
        Action? onEnd = null)
    {
        UIManager.Instance.m_eCurrBattleType = type;
        var page = UIManager.Instance.GetUI<UIPopupAltarStartEff>()!;
        page.Show(true);
        page.SetInfo(deckType, deckIndex, isLandDiri);
        page.StopAllRoutines();
        page.StartRoutine(page.StartAction(onEnd ?? (() => Scene_Game.Enter(type))));
    }

    void SetInfo(ERorazDeckType deckType, int deckIndex, bool isLandDiri)
    {
        var user = m_DataManager.GetMatchPlayer() ?? new();
        var deck = deckType == ERorazDeckType.Attack
            ? m_DataManager.GetBrakkaDeck()
            : m_DataManager.GetDeck(deckType, deckIndex);
        m_Player.SetMyDeckInfo(deckType, deckIndex, showsDetails: false, isLandDiri);
        m_Match.SetUserDeckInfo(user, deckIndex, showsDetails: false, deckType, isLandDiri);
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
        MoveCards(-OffscreenX, 0, Ease.Linear);
        yield return Wait.Seconds(StartDelay);
        m_SoundManager.PlaySFX(GameSoundManager.GameSound.ef_maching);
        MoveCards(-Drift, FlightTime, Ease.OutCubic);
        yield return Wait.Seconds(FlightTime);
        MoveCards(Drift, Duration - FlightTime, Ease.Linear);
        Tween.Scale(m_goVS, System.Numerics.Vector3.One, FlightTime).With(Ease.OutBack);
        yield return Wait.Seconds(Duration - FlightTime);
        if (Scene_Game.Instance != null) // in other scenes, everything stays until the scene has changed
        {
            MoveCards(OffscreenX, FlightTime, Ease.InCubic);
            Tween.Scale(m_goVS, default, FlightTime).With(Ease.InCubic);
            yield return Wait.Seconds(FlightTime);
        }
        finish();
        if (Scene_Game.Instance == null) yield break;
        yield return Wait.Frame; // by then the battlefield is ready for the new opponent
        Show(false);
    }

    /// <summary>Moves the player's card to this x position, and the opponent's to the mirrored one.</summary>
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
