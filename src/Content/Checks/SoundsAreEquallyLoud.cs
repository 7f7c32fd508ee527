/*
 * Reads the built QOA files, groups them by the family at the start of their names, and compares
 * the loudness of each with the median of its family. It needs the sounds to be built first, and
 * finds nothing without them.
 */
using System.Text.RegularExpressions;
using Content.Sounds;

namespace Content;

/// <summary>Checks that the sounds of a family, which replace one another, are about equally loud.</summary>
sealed partial class SoundsAreEquallyLoud : ICheck
{
    /// <summary>In decibels.</summary>
    const float MaxDifference = 4;

    public IEnumerable<string> Run(Design design)
    {
        var built = Path.Combine(Build.Root, "artifacts/content/sounds/Bundle/Sounds");
        if (!Directory.Exists(built)) return [];
        // With levels of -20, -18 and -12 dB the median is -18, so the last sound is reported with
        // +6.0. In a family of two, the louder one is the median.
        return from file in Directory.GetFiles(built, "*.qoa")
               let name = Path.GetFileNameWithoutExtension(file)
               let match = Family().Match(name)
               where !name.Contains('~') && match.Success // "~" marks further takes of a sound
               group (Name: name, Level: Loudness.OfEffect(QoaFile.Read(file))) by match.Value into family
               let median = family.Select(static sound => sound.Level).Order().ElementAt(family.Count() / 2)
               from sound in family
               where Math.Abs(sound.Level - median) > MaxDifference
               select $"content/sounds: {sound.Name} differs by {sound.Level - median:+0.0;-0.0} dB from its family {family.Key}";
    }

    /// <summary>
    /// The lookahead requires an underscore after the family but keeps it out of the key, so
    /// battle_shoot_6 belongs to battle_shoot.
    /// </summary>
    [GeneratedRegex("^(battle_common|battle_damage|battle_shoot|own|sign|skill|roraz_[a-z]+|snd_ui)(?=_)")]
    private static partial Regex Family();
}
