using Engine;

namespace Game;

// Scene changes and the way back to the beginning.
public partial class UIManager
{
    /// <summary>Leaves for another scene. The call returns first; the scene changes after this frame.</summary>
    public void ChangeScene(eSCENE_TYPE eType)
    {
        Clear();
        var net = NetManager.Instance;
        switch (eType)
        {
            case eSCENE_TYPE.LOBBY:
                DataManager.Instance.ResetMatchPlayer();
                DataManager.Instance.m_cHelper = null;
                net.RemoveAPIEvent(ENetAPI_ID.BRAKKA_KING);
                net.InitAPIEvent(ENetAPI_ID.INVEN);
                Stage.LoadScene("Scene_Lobby");
                break;
            case eSCENE_TYPE.ATTACK:
                CommonUtil.SaveSettingFile();
                ListenOnMap("Scene_BrakkaAttack");
                break;
            case eSCENE_TYPE.GOOGLEMAP: ListenOnMap("Scene_GoogleMap"); break;
            case eSCENE_TYPE.GAME:
                CommonUtil.SaveSettingFile();
                Stage.LoadScene("Scene_Game");
                break;
            case eSCENE_TYPE.SUMMON_CARD:
                GameSoundManager.Instance.StopMusic();
                StartRoutine(ChangeSceneAsync());
                break;
            case eSCENE_TYPE.TUTORIALBRAKKAGO: Stage.LoadScene("Scene_TutorialBrakkaGO"); break;
            case eSCENE_TYPE.LOADING: Stage.LoadScene("Scene_Loading"); break;
        }
        m_eCurScene = eType;

        void ListenOnMap(string scene)
        {
            net.RemoveAPIEvent(ENetAPI_ID.INVEN);
            net.InitAPIEvent(ENetAPI_ID.BRAKKA_KING);
            Stage.LoadScene(scene);
        }
    }

    static IEnumerator<Wait> ChangeSceneAsync()
    {
        yield return Wait.Seconds(1);
        Stage.LoadScene("Scene_SummonCard");
    }

    public void BrakkaNomalToBrakkaKingScene() => ChangeScene(eSCENE_TYPE.ATTACK);

    /// <summary>Drops everything that belongs to the login.</summary>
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
        Clear();
    }
}
