using Engine;

namespace Game;

/// <summary>Options of this device, stored in its preferences.</summary>
public static class GameOption
{
    /// <summary>Default and maximum volumes.</summary>
    public const int init_musicVolume = 30, init_soundVolume = 50;

    public static int musicVolume = init_musicVolume;
    public static int soundVolume = init_soundVolume;
    public static bool vibrate, tutorial = true;
    public static string gameLanguage = "English";
    public static float _timeScaleInGame = 1;
    public static int _isViewMap;

    /// <summary>Major, minor and patch version of the program. The server checks the first two.</summary>
    public static int[] appversion = [0, 1, 0];

    /// <summary>The download page of newer versions; empty if there is none.</summary>
    public static string appURL = "";

    public static void Load()
    {
        gameLanguage = Prefs.GetText("GameLanguage", "English");
        if (gameLanguage == "") Prefs.Set("GameLanguage", gameLanguage = Device.Language.ToString());
        musicVolume = Math.Clamp(Prefs.GetInt("MusicVolume", init_musicVolume), 0, init_musicVolume);
        soundVolume = Math.Clamp(Prefs.GetInt("SoundVolume", init_soundVolume), 0, init_soundVolume);
        vibrate = Prefs.GetInt("Vibrate") != 0;
        tutorial = Prefs.GetInt("Tutorial", 1) != 0;
        _timeScaleInGame = Prefs.GetFloat("TimeScaleInGame", 1);
        _isViewMap = Prefs.GetInt("IsViewMap");
    }

    public static void Save()
    {
        Prefs.Set("MusicVolume", musicVolume);
        Prefs.Set("SoundVolume", soundVolume);
        Prefs.Set("Vibrate", vibrate ? 1 : 0);
        Prefs.Set("Tutorial", tutorial ? 1 : 0);
        Prefs.Set("GameLanguage", gameLanguage);
        Prefs.Set("TimeScaleInGame", _timeScaleInGame);
        Prefs.Set("IsViewMap", _isViewMap);
    }
}
