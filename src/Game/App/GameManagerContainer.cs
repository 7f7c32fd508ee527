using Engine;

namespace Game;

/// <summary>The tutorials. <see cref="NetLogin"/> lists those whose progress the server stores.</summary>
public enum ETutorialType
{
    Normal, Altar, Craft, BrakkaGo, Adventure, Renew, NewRenew, SHOP, BrakkaEvent, BrakkaKing_1, BrakkaKing_2, BrakkaKing_3,
    NewBrakkaGo_1, NewBrakkaGo_2, HomeToBrakka, Preview_2, Preview_4, Preview_1, Preview_3, MAX,
}

/// <summary>
/// Global state of the client: settings, tutorial progress and resources. The player's data is in
/// <see cref="DataManager"/>.
/// </summary>
public sealed class GameManagerContainer : SingletonBehaviour<GameManagerContainer>
{
    /// <summary>Key of the row of system values that holds the settings of the field.</summary>
    public const int SYSTEM_VALUE_ATTACK_FIELD = 10001;

    // The step at which each ETutorialType is complete; 0 for those that never count as pending.
    static readonly int[] finalSteps = [100, 1, 3, 1, 16, 14, 100, 0, 0, 1, 1, 1, 6, 1, 1, 1, 1, 1, 1];

    /// <summary>True once the start-up is complete and the title waits for a tap, until a logout.</summary>
    public bool isLoadingCompleted;
    /// <summary>True if the player has confirmed the notice of the closed beta test (CBT).</summary>
    public bool isCBTPopupOpened;
    public SettingInfo m_SettingInfo = new();
    public readonly int[] m_nTutorialStep = new int[(int)ETutorialType.MAX];
    public readonly List<int> m_listEventTutorial = [];
    /// <summary>
    /// The running scene, set when it starts. <see cref="UIManager.m_eCurScene"/> changes earlier, when a scene is
    /// requested.
    /// </summary>
    public eSCENE_TYPE currentSceneType;
    public double GPSDistanceRange;

    public ResourceManager ResourceManager { get; private set; } = null!;

    public override void Init()
    {
        if (ResourceManager != null) return;
        GameOption.Load();
        CommonUtil.LoadSettingFile();
        GameSoundManager.Options = () =>
            (m_SettingInfo.IsBGM, GameOption.musicVolume, m_SettingInfo.IsSFX, GameOption.soundVolume);
        DataManager.LastDeckIndex = type => m_SettingInfo.GetLastDeck(type);
        PrefabLoader.Init();
        ResourceManager = Add<ResourceManager>();
    }

    /// <summary>True if a tutorial is not complete yet.</summary>
    public bool IsCheckTutorial(ETutorialType type) =>
        type < ETutorialType.MAX && m_nTutorialStep[(int)type] < finalSteps[(int)type];

    /// <summary>Marks the main tutorials as complete, whatever step they are at.</summary>
    public void CompulsionTutorialComplete()
    {
        foreach (var type in (ReadOnlySpan<ETutorialType>)[
            ETutorialType.Normal, ETutorialType.BrakkaGo, ETutorialType.Renew, ETutorialType.NewRenew, ETutorialType.BrakkaKing_1,
            ETutorialType.BrakkaKing_2, ETutorialType.BrakkaKing_3, ETutorialType.NewBrakkaGo_1,
            ETutorialType.NewBrakkaGo_2, ETutorialType.HomeToBrakka])
        {
            m_nTutorialStep[(int)type] = Math.Max(m_nTutorialStep[(int)type], finalSteps[(int)type]);
        }
    }

    /// <summary>Quits the program. Its signature is that of a popup button's callback.</summary>
    public void ProcessShutdown(int index)
    {
        Logger.Info("Shutdown");
        Stage.Quit();
    }

    /// <summary>Saves the settings, because an open page may have unsaved changes.</summary>
    protected override void OnQuit()
    {
        CommonUtil.SaveSettingFile();
        base.OnQuit();
    }

    protected override void OnDestroy() => GameOption.Save();
}
