using System.Text;
using System.Text.RegularExpressions;

namespace Engine;

/// <summary>
/// The ids by which servers recognise the player on this device. Without them the accounts are lost, so each has a
/// file that is only rewritten if it is damaged or lost, and a copy beside the accounts.
/// </summary>
public static class Identity
{
    public static string Player => Read("player.id", "PlayerId");
    public static string Guest => Read("guest.id", "GuestId");

    /// <exception cref="IOException">The player's id is damaged, or its file cannot be read or written.</exception>
    public static void Check() => _ = Player;

    static string Read(string name, string preference)
    {
        string path = Path.Combine(Device.DataFolder, name);
        string copy = Path.Combine(Device.DataFolder, "server", name);
        var original = IdIn(path);
        var copied = IdIn(copy);
        if ((original ?? copied) == null && (Path.Exists(path) || Path.Exists(copy)))
            throw new IOException(Device.Language == Language.Korean
                ? $"계정의 열쇠인 {path} 파일이 손상됐고 멀쩡한 사본도 없어요. 사본을 되돌려 놓거나, --data에 빈 폴더를 주고 새 플레이어로 시작하세요."
                : $"{path}, the key to your account, is damaged, and there is no intact copy of it. "
                    + "Put one back, or start with --data and an empty folder to begin as a new player.");
        string id = original ?? copied ?? FromOldPreferences(preference) ?? Guid.NewGuid().ToString();
        if (original != id) Write(path, id);
        if (copied != id) Write(copy, id);
        return id;
    }

    static string? IdIn(string path) =>
        File.Exists(path) && File.ReadAllText(path).Trim() is var id && Guid.TryParseExact(id, "D", out _) ? id : null;

    static void Write(string path, string id) => Files.WriteAtomic(path, Encoding.ASCII.GetBytes(id), secret: true);

    /// <summary>Earlier versions kept ids in the preferences; a text search finds them in damaged ones too.</summary>
    static string? FromOldPreferences(string preference) =>
        Directory.CreateDirectory(Device.DataFolder).GetFiles(Prefs.FileName + "*")
            .Select(file => Regex.Match(File.ReadAllText(file.FullName), $"\"{preference}\" *: *\"([0-9a-f-]{{36}})"))
            .FirstOrDefault(match => match.Success)?.Groups[1].Value;
}
