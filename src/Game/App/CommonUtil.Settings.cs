using System.Text.Json;
using Engine;

namespace Game;

public static partial class CommonUtil
{
    static readonly JsonSerializerOptions jsonOptions = new() { WriteIndented = true };

    public static string GetSettingFilePath() => $"{Device.DataFolder}/settingInfo.dat";

    public static void SaveSettingFile() =>
        SaveSerializableObject(GetSettingFilePath(), GameManagerContainer.Instance.m_SettingInfo);

    /// <summary>Reads the player's settings; a missing or damaged file is replaced by a new one.</summary>
    public static void LoadSettingFile()
    {
        var path = GetSettingFilePath();
        var settings = LoadSerializableObject<SettingInfo>(path);
        GameManagerContainer.Instance.m_SettingInfo = settings ?? new();
        if (settings is not null) return;
        try
        {
            if (File.Exists(path))
                Logger.Warning($"the settings were reset; the damaged file is now {Files.Quarantine(path)}");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Logger.Warning($"the settings were reset, and the damaged file was not moved: {e.Message}");
        }
        SaveSettingFile();
    }

    /// <summary>Writes an object to a file as JSON, atomically. A failure is only logged.</summary>
    public static void SaveSerializableObject<T>(string fileName, T data)
    {
        try { Files.WriteAtomic(fileName, JsonSerializer.SerializeToUtf8Bytes(data, jsonOptions)); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Logger.Error($"{fileName} cannot be written: {e.Message}");
        }
    }

    /// <summary>Reads an object from a JSON file; null if the file is missing or damaged.</summary>
    public static T? LoadSerializableObject<T>(string fileName) where T : class
    {
        if (!File.Exists(fileName))
        {
            Log.Info($"{fileName} File not exist.");
            return null;
        }
        try { return JsonSerializer.Deserialize<T>(File.ReadAllBytes(fileName)); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or JsonException)
        {
            Logger.Error($"{fileName} cannot be read: {e.Message}");
            return null;
        }
    }
}
