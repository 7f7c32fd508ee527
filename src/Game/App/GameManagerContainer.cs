using Engine;

namespace Game;

/// <summary>The tutorials whose progress the server keeps.</summary>
public enum ETutorialType
{
    Normal, Altar, Craft, BrakkaGo, Adventure, Renew, NewRenew, SHOP, BrakkaEvent, BrakkaKing_1, BrakkaKing_2, BrakkaKing_3,
    NewBrakkaGo_1, NewBrakkaGo_2, HomeToBrakka, Preview_2, Preview_4, Preview_1, Preview_3, MAX,
}

/// <summary>What lives from the first scene to the end of the program and is not the player's data.</summary>
public sealed class GameManagerContainer : SingletonBehaviour<GameManagerContainer>
{
    /// <summary>The row of the system values with the settings of the field.</summary>
    public const int SYSTEM_VALUE_ATTACK_FIELD = 10001;

    // The step at which each tutorial is over; 0 for those that are never waited for.
    static readonly int[] done = [100, 1, 3, 1, 16, 14, 100, 0, 0, 1, 1, 1, 6, 1, 1, 1, 1, 1, 1];

    /// <summary>The start-up is over. Cleared before every return to the loading scene.</summary>
    public bool isLoadingCompleted;
    /// <summary>The player has read the notice of the test version.</summary>
    public bool isCBTPopupOpened;
    public SettingInfo m_SettingInfo = new();
    public readonly int[] m_nTutorialStep = new int[(int)ETutorialType.MAX];
    public readonly List<int> m_listEventTutorial = [];
    /// <summary>
    /// The scene that runs: each writes itself down when it starts. <see cref="UIManager.m_eCurScene"/> is ahead of it.
    /// </summary>
    public eSCENE_TYPE currentSceneType;
    public double GPSDistanceRange;

    public ResourceManager ResourceManager { get; private set; } = null!;

    public override void Init()
    {
        if (ResourceManager != null) return;
        GameOption.Load();
        CommonUtil.LoadSettingFile();
        GameSoundManager.Options = () => (m_SettingInfo.IsBGM, GameOption.musicVolume, m_SettingInfo.IsSFX, GameOption.soundVolume);
        DataManager.LastDeckIndex = type => m_SettingInfo.GetLastDeck(type);
        PrefabLoader.Init();
        ResourceManager = Add<ResourceManager>();
    }

    /// <summary>Whether a tutorial still waits to be finished.</summary>
    public bool IsCheckTutorial(ETutorialType type) => type < ETutorialType.MAX && m_nTutorialStep[(int)type] < done[(int)type];

    /// <summary>Ends the main tutorials, whatever step they are at.</summary>
    public void CompulsionTutorialComplete()
    {
        foreach (var type in (ReadOnlySpan<ETutorialType>)[
            ETutorialType.Normal, ETutorialType.BrakkaGo, ETutorialType.Renew, ETutorialType.NewRenew, ETutorialType.BrakkaKing_1,
            ETutorialType.BrakkaKing_2, ETutorialType.BrakkaKing_3, ETutorialType.NewBrakkaGo_1,
            ETutorialType.NewBrakkaGo_2, ETutorialType.HomeToBrakka])
        {
            m_nTutorialStep[(int)type] = Math.Max(m_nTutorialStep[(int)type], done[(int)type]);
        }
    }

    /// <summary>Ends the program; bound to the button of a popup.</summary>
    public void ProcessShutdown(int index)
    {
        Journal.Info("Shutdown");
        Stage.Quit();
    }

    /// <summary>A page that is still open has not saved what was chosen on it.</summary>
    protected override void OnQuit()
    {
        CommonUtil.SaveSettingFile();
        base.OnQuit();
    }

    protected override void OnDestroy() => GameOption.Save();
}
