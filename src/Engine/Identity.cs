using System.Text;
using System.Text.RegularExpressions;

namespace Engine;

/// <summary>The ids by which servers know this device's player. They are the only keys to the accounts: each has a file that is written once.</summary>
public static class Identity
{
    public static string Player => Read("player.id", "PlayerId");
    public static string Guest => Read("guest.id", "GuestId");

    /// <exception cref="IOException">An id is there but cannot be read, or cannot be written down.</exception>
    public static void Check() => _ = (Player, Guest);

    static string Read(string name, string preference)
    {
        string path = Path.Combine(Device.DataFolder, name);
        if (!Path.Exists(path)) Device.WriteFile(path, Encoding.ASCII.GetBytes(Former(preference) ?? Guid.NewGuid().ToString()), secret: true);
        string id = File.ReadAllText(path).Trim();
        return Guid.TryParseExact(id, "D", out _) ? id
            : throw new IOException($"{path}, the key to your account, is damaged. Put a copy of it back, or delete it to begin as a new player.");
    }

    /// <summary>Earlier versions kept the ids among the preferences, where even damaged ones may still show them.</summary>
    static string? Former(string preference) =>
        Directory.CreateDirectory(Device.DataFolder).GetFiles(Prefs.FileName + "*")
            .Select(file => Regex.Match(File.ReadAllText(file.FullName), $"\"{preference}\" *: *\"([0-9a-f-]{{36}})"))
            .FirstOrDefault(match => match.Success)?.Groups[1].Value;
}
