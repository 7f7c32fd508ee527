using System.Text.Json;
using Engine;

namespace Game;

public static partial class CommonUtil
{
    static readonly JsonSerializerOptions plain = new() { WriteIndented = true };

    public static string GetSettingFilePath() => $"{Device.DataFolder}/settingInfo.dat";

    public static void SaveSettingFile() => SaveSerializableObject(GetSettingFilePath(), GameManagerContainer.Instance.m_SettingInfo);

    /// <summary>Reads the player's settings; a missing or damaged file is replaced by a new one.</summary>
    public static void LoadSettingFile()
    {
        var path = GetSettingFilePath();
        var settings = LoadSerializableObject<SettingInfo>(path);
        GameManagerContainer.Instance.m_SettingInfo = settings ?? new();
        if (settings is not null) return;
        try { if (File.Exists(path)) Journal.Warning($"the settings begin anew; the damaged ones are now {Files.SetAside(path)}"); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Journal.Warning($"the settings begin anew: {e.Message}");
        }
        SaveSettingFile();
    }

    /// <summary>Writes a record as a whole or not at all.</summary>
    public static void SaveSerializableObject<T>(string fileName, T data)
    {
        try { Files.Write(fileName, JsonSerializer.SerializeToUtf8Bytes(data, plain)); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Journal.Error($"{fileName} cannot be written: {e.Message}");
        }
    }

    /// <summary>The record in a file, null when there is none that can be read.</summary>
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
            Journal.Error($"{fileName} cannot be read: {e.Message}");
            return null;
        }
    }
}
