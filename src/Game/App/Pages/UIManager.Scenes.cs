using Engine;

namespace Game;

// Scene changes, and the reset at a logout.
public partial class UIManager
{
    [Text] const int FileDamaged = 826;

    static readonly Dictionary<eSCENE_TYPE, string> scenes = new()
    {
        [eSCENE_TYPE.LOADING] = "Scene_Loading",
        [eSCENE_TYPE.LOBBY] = "Scene_Lobby",
        [eSCENE_TYPE.GAME] = "Scene_Game",
        [eSCENE_TYPE.ATTACK] = "Scene_BrakkaAttack",
        [eSCENE_TYPE.TUTORIALBRAKKAGO] = "Scene_TutorialBrakkaGO",
        [eSCENE_TYPE.GOOGLEMAP] = "Scene_GoogleMap",
        [eSCENE_TYPE.SUMMON_CARD] = "Scene_SummonCard",
    };

    /// <summary>
    /// True if the player is in the lobby or on the territory map, where the menu opens the bag, the shop and the game
    /// modes, and where battles can begin.
    /// </summary>
    public bool IsAtHome => m_eCurScene is eSCENE_TYPE.LOBBY or eSCENE_TYPE.GOOGLEMAP;

    /// <summary>Returns false if a scene's file is damaged. The player is then notified.</summary>
    public bool CheckScene(eSCENE_TYPE type)
    {
        if (!scenes.TryGetValue(type, out var scene) || Templates.Find("Scenes/" + scene) is not null) return true;
        Notice(TableManager.GetString(FileDamaged));
        return false;
    }

    /// <summary>
    /// Changes to another scene if it passes <see cref="CheckScene"/>. The call returns first: the scene changes after
    /// this frame, or a second later for SUMMON_CARD.
    /// </summary>
    public void ChangeScene(eSCENE_TYPE type)
    {
        if (!CheckScene(type)) return;
        var scene = scenes.GetValueOrDefault(type);
        CancelCalls(); // a scene change that is still pending
        Clear();
        var net = NetManager.Instance;
        switch (type)
        {
            case eSCENE_TYPE.LOBBY:
                DataManager.Instance.ResetMatchPlayer();
                DataManager.Instance.m_cHelper = null;
                net.RemoveAPIEvent(ENetAPI_ID.BRAKKA_KING);
                net.InitAPIEvent(ENetAPI_ID.INVEN);
                break;
            case eSCENE_TYPE.ATTACK:
                net.RemoveAPIEvent(ENetAPI_ID.INVEN);
                net.InitAPIEvent(ENetAPI_ID.BRAKKA_KING);
                break;
            case eSCENE_TYPE.GOOGLEMAP:
                net.InitAPIEvent(ENetAPI_ID.INVEN); // its tabs open the bag and the decks
                net.InitAPIEvent(ENetAPI_ID.BRAKKA_KING);
                break;
        }
        // choosing a deck changes the settings without saving them
        if (type is eSCENE_TYPE.ATTACK or eSCENE_TYPE.GAME) CommonUtil.SaveSettingFile();
        m_eCurScene = type;
        if (type == eSCENE_TYPE.SUMMON_CARD)
        {
            GameSoundManager.Instance.StopMusic();
            CallAfter(1, () => Stage.LoadScene(scene!)); // keeps the loading popup visible for a moment
        }
        else if (scene is not null) Stage.LoadScene(scene);
    }

    /// <summary>Opens the shop that sells these goods, after a change to the lobby if necessary.</summary>
    public void LeaveForShop(EGoodsType type)
    {
        if (IsAtHome)
        {
            OpenShopPage((int)type);
            return;
        }
        m_eDirectGoodsShop = type;
        ChangeScene(eSCENE_TYPE.LOBBY);
    }

    /// <summary>Changes to the field.</summary>
    public void BrakkaNomalToBrakkaKingScene() => ChangeScene(eSCENE_TYPE.ATTACK);

    /// <summary>Changes to the field, at a position that was chosen on the map.</summary>
    public void BrakkaImperialToKingScene(SPos pos)
    {
        var field = BrakkaAttackContainer.Instance;
        field.IsStartPos = true;
        field.sStartPos = new() { nLat = pos.nLat, nLon = pos.nLon };
        GameManagerContainer.Instance.m_SettingInfo.SetToggleOption(EOptionToggle.AttackGPS, false);
        ChangeScene(eSCENE_TYPE.ATTACK);
    }

    /// <summary>Changes to the territory map.</summary>
    /// <param name="pos">The position in the field from which the player comes; default if from elsewhere.</param>
    public void BrakkaKingToImperialScene(SPos pos)
    {
        BrakkaAttackContainer.Instance.sPos = pos;
        ChangeScene(eSCENE_TYPE.GOOGLEMAP);
    }

    /// <summary>Clears everything that belongs to the current login.</summary>
    public void ResetGame()
    {
        if (NetManager.Existing is { } net)
        {
            net.RemoveAPI();
            GalderEvent.EventManager.Instance.Clear();
            net.InitAPI();
        }
        if (DataManager.Existing is { } data) data.Clear();
        if (EffectManager.Existing is { } effects) effects.ClearEffectObject();
        AbsoluteRankingNews = new();
        m_eReservePage = EUIPage.MAX;
        m_eOpeningPopup = EUIPage.MAX;
        m_eDirectGoodsShop = EGoodsType.None;
        m_cSceneReturn = null;
        Clear();
    }
}
