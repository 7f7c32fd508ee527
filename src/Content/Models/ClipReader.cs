/*
 * Turns text files of keyframes into clip sets, keyed by file name. ReadAll opens the files in
 * order and hands Read the sets finished so far, from which a file can inherit. Read collects a
 * draft for each unindented clip line, and the indented lines below it add events or, through
 * ReadMove, keyframes to that draft. Only at the end do the drafts become clips, one for each
 * name.
 */
using Engine.Models;

namespace Content.Models;

/// <summary>Reads clip files, one for each kind of body. content/clips/README.md describes the format.</summary>
static class ClipReader
{
    public static Dictionary<string, ClipSet> ReadAll(string folder)
    {
        var sets = new Dictionary<string, ClipSet> { [""] = ClipSet.None }; // for models that do not move
        // The order matters: "like" finds only sets already read, so a file can inherit only from
        // one whose name sorts before its own.
        foreach (var path in Directory.EnumerateFiles(folder, "*.txt").Order(StringComparer.Ordinal))
        {
            var name = Path.GetFileNameWithoutExtension(path);
            sets[name] = new(name, Read(TokenReader.Open(path, $"content/clips/{name}.txt"), sets));
        }
        return sets;
    }

    /// <summary>A clip while its lines are read. Several names give several equal clips.</summary>
    sealed class Draft
    {
        public string[] Names = [];
        public float Length;
        public bool Loop;
        public List<ClipEvent> Events = [];
        /// <summary>
        /// Keyed by the part's name; a pair such as "arm*" has the two entries "arm_r" and "arm_l".
        /// </summary>
        public Dictionary<string, Track> Tracks = [];
    }

    /// <summary>
    /// Returns the file's own clips, followed by the inherited ones that it does not replace.
    /// </summary>
    public static Clip[] Read(IEnumerable<TokenReader> lines, Dictionary<string, ClipSet> sets)
    {
        var drafts = new List<Draft>();
        Clip[] inherited = [];
        foreach (var line in lines)
        {
            if (line.TryTake("like"))
            {
                var name = line.ReadWord("the other file's name");
                if (!sets.TryGetValue(name, out var set)) throw line.Error($"no clips {name} before this file");
                // Only remembered here and merged at the end. A "with" can use these clips only on
                // lines below this one.
                inherited = set.Clips;
                line.ExpectEnd();
                continue;
            }
            if (!line.Indented)
            {
                // A line "walk run 0.8 loop" gives two names, the length 0.8 and a clip that
                // repeats.
                var names = new List<string>();
                // if the line ends after a name, the length is missing
                while (!line.NumberFollows) names.Add(line.ReadWord("the length in seconds"));
                drafts.Add(new()
                {
                    Names = [.. names],
                    Length = line.ReadNumber("length"),
                    Loop = line.TryTake("loop"),
                });
                // Copies the other clip's tracks, but not its events. The lines below then replace
                // single channels in this copy, and the other clip keeps its own.
                if (line.TryTake("with")) drafts[^1].Tracks = TracksOf(line, line.ReadWord("the other clip's name"));
                line.ExpectEnd();
                continue;
            }
            if (drafts.Count == 0) throw line.Error("a movement needs a clip above it");
            var draft = drafts[^1];
            var part = line.ReadWord("a part");
            if (part == "event")
            {
                var name = line.ReadWord("the event's name");
                // Events may be written in any order, since they are sorted by time when the clips
                // are made.
                draft.Events.Add(new(name, (int)line.ReadNumber("value"), line.ReadNumber("moment")));
            }
            else ReadMove(line, part, draft.Tracks);
        }
        var own = drafts
            .SelectMany(draft => draft.Names.Select(name => new Clip(
                name, draft.Length, draft.Loop, [.. draft.Tracks.Values], draft.Events.OrderBy(e => e.Time))))
            .ToList();
        // A clip of the same name in this file hides the inherited one completely; their tracks
        // are not merged.
        return [.. own, .. inherited.Where(o => !own.Exists(c => c.Name == o.Name))];

        Dictionary<string, Track> TracksOf(TokenReader line, string name)
        {
            // The last draft is the clip being read, so it is skipped and cannot copy itself.
            // Clips of this file come before inherited ones of the same name.
            var tracks = drafts.SkipLast(1).FirstOrDefault(d => d.Names.Contains(name))?.Tracks.Values.ToArray()
                ?? Array.Find(inherited, c => c.Name == name)?.Tracks
                ?? throw line.Error($"no clip {name} before this one");
            return tracks.ToDictionary(track => track.Part);
        }
    }

    /// <summary>
    /// Reads a line such as "arm* turn 0: 0 0 0  0.5!: 0 0 40". A pair ("*") gets these keyframes on the right and
    /// mirrored ones on the left.
    /// </summary>
    static void ReadMove(TokenReader line, string part, Dictionary<string, Track> tracks)
    {
        var channel = line.ReadWord("move, turn or scale");
        if (channel is not ("move" or "turn" or "scale"))
            throw line.Error($"'{channel}' is not one of move, turn, scale");
        var keys = new List<Key>();
        while (!line.AtEnd)
        {
            // "0.5!:" loses its colon and is sharp because of the "!", which is removed before 0.5
            // is parsed.
            var moment = line.ReadWord("a moment").TrimEnd(':');
            bool sharp = moment.EndsWith('!');
            if (!float.TryParse(moment.TrimEnd('!'), System.Globalization.CultureInfo.InvariantCulture, out float time)
                || time is < 0 or > 1)
            {
                throw line.Error($"'{moment}' is not a moment between 0 and 1");
            }
            // Two keyframes at the same moment are refused as well.
            if (keys.Count > 0 && time <= keys[^1].Time) throw line.Error("the moments must increase");
            keys.Add(new(time, line.ReadVector("value"), sharp));
        }
        if (!part.EndsWith('*')) Set(part, [.. keys]);
        else
        {
            // Mirrors left and right, across the plane X = 0. A move changes the sign of X, while
            // a turn keeps its X angle and reverses the other two: 10 20 40 becomes 10 -20 -40. A
            // scale stays the same.
            var mirrored = keys.Select(k => k with
            {
                Value = channel switch
                {
                    "move" => k.Value with { X = -k.Value.X },
                    "turn" => new(k.Value.X, -k.Value.Y, -k.Value.Z),
                    _ => k.Value,
                },
            });
            Set(part.TrimEnd('*') + "_r", [.. keys]);
            Set(part.TrimEnd('*') + "_l", [.. mirrored]);
        }

        void Set(string name, Key[] channelKeys)
        {
            // Replaces one channel and keeps the other two, so a turn can be changed while a
            // copied move remains. A second line for the same part and channel replaces the first.
            var track = tracks.GetValueOrDefault(name) ?? new(name, [], [], []);
            tracks[name] = channel switch
            {
                "move" => track with { Offset = channelKeys },
                "turn" => track with { Turn = channelKeys },
                _ => track with { Scale = channelKeys },
            };
        }
    }
}
