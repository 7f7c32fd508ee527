/*
 * Saves models and their clips in one binary file and reads them back on demand. Write puts down a
 * header, a table of names and offsets, the clip sets and then the models. The constructor that
 * takes a stream reads all but the models; Find later jumps to a model's offset and decodes it
 * there. The format has no field tags, so each write method and its read counterpart must handle
 * the same fields in the same order and types. The stream must be seekable and stay open while the
 * store is in use.
 */
using System.Numerics;

namespace Engine.Models;

/// <summary>
/// One file with all models and clips. Opening it reads the clips and the list of names. A model is loaded when it is
/// first needed and cached while anything uses it.
/// </summary>
public sealed class ModelStore
{
    const int MagicNumber = 0x314C444D; // "MDL1"
    const float QuantisationScale = 32767;

    readonly BinaryReader reader;
    readonly Dictionary<string, ClipSet> clips = [];
    /// <summary>
    /// Position of each model, counted from the start of the stream.
    /// </summary>
    readonly Dictionary<string, int> offsets = [];
    /// <summary>
    /// Weak, so that a model nobody holds can be collected. Its entry stays, and Find then decodes
    /// the model again.
    /// </summary>
    readonly Dictionary<string, WeakReference<Model>> loaded = [];

    /// <summary>Creates an empty store.</summary>
    public ModelStore() => reader = new(Stream.Null);

    public ModelStore(Stream file)
    {
        reader = new(file);
        if (reader.ReadInt32() != MagicNumber) throw new InvalidDataException("not a store of models");
        int models = reader.ReadInt32();
        // Arguments are evaluated left to right, so the name is read before its offset. Add throws
        // if a name occurs twice.
        for (int i = 0; i < models; i++) offsets.Add(reader.ReadString(), reader.ReadInt32());
        // The clip sets start right after the table, where the loop has left the reader. ReadModel
        // looks them up by name, so they must be known before the first Find.
        foreach (var set in ReadMany(reader, ReadClips)) clips.Add(set.Name, set);
    }

    /// <summary>Opens a file that a build can replace while the game runs.</summary>
    public static ModelStore Open(string path) =>
        new(File.Open(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete));

    public IEnumerable<string> Names => offsets.Keys;

    /// <summary>The model of that name, or null. All callers get the same object.</summary>
    public Model? Find(string name)
    {
        if (loaded.TryGetValue(name, out var known) && known.TryGetTarget(out var model)) return model;
        if (!offsets.TryGetValue(name, out int offset)) return null;
        // Moves the one reader that all loads share, so two loads must not overlap.
        reader.BaseStream.Position = offset;
        loaded[name] = new(model = ReadModel(reader, name));
        return model;
    }

    /// <summary>
    /// Needs a seekable stream at position 0, since offsets are absolute, and closes it at the end.
    /// Model names must be unique, or the file cannot be opened again.
    /// </summary>
    public static void Write(Stream stream, IReadOnlyCollection<Model> models)
    {
        using var writer = new BinaryWriter(stream);
        writer.Write(MagicNumber);
        writer.Write(models.Count);
        var placeholders = new List<long>();
        foreach (var model in models)
        {
            writer.Write(model.Name);
            placeholders.Add(stream.Position);
            // Keeps the offset's place until the model's position is known; the loop below
            // overwrites it.
            writer.Write(0);
        }
        // Models with the same clip set store it once. Sets count as the same if their names match
        // and only the first is kept, so different sets need different names.
        WriteMany(writer, models.Select(m => m.Clips).DistinctBy(c => c.Name).ToArray(), WriteClips);
        foreach (var (model, placeholder) in models.Zip(placeholders))
        {
            int offset = (int)stream.Position;
            stream.Position = placeholder;
            writer.Write(offset);
            // Goes back to the end of the data, so that the model does not overwrite the table.
            stream.Position = offset;
            WriteModel(writer, model);
        }
    }

    // ---- models

    static void WriteModel(BinaryWriter writer, Model model)
    {
        writer.Write(model.Clips.Name);
        writer.Write(model.Sky is not null);
        if (model.Sky is { } sky) { Write(writer, sky.Top); Write(writer, sky.Horizon); }
        WriteMany(writer, model.Parts, (w, part) =>
        {
            w.Write(part.Name);
            // A short holds -1 for no parent and indices up to 32767.
            w.Write((short)part.Parent);
            Write(w, part.Rest);
            w.Write(part.Mesh is not null);
            if (part.Mesh is not null) WriteMesh(w, part.Mesh);
        });
    }

    Model ReadModel(BinaryReader reader, string name)
    {
        // The model stores only the name of its set, so models of one set share one ClipSet
        // object.
        var clipSet = clips[reader.ReadString()];
        Sky? sky = reader.ReadBoolean() ? new Sky(ReadColour(reader), ReadColour(reader)) : null;
        var parts = ReadMany(reader,
            r => new ModelPart(r.ReadString(), r.ReadInt16(), ReadVector(r), r.ReadBoolean() ? ReadMesh(r) : null));
        return new(name, parts, clipSet, sky);
    }

    /// <summary>Quantises positions to 1/65,000 of the mesh's size, and normals to a byte per axis.</summary>
    static void WriteMesh(BinaryWriter writer, Mesh mesh)
    {
        var centre = mesh.Bounds.Centre;
        // A mesh that is flat along an axis has size 0 there; the minimum avoids a division by
        // zero below.
        var half = Vector3.Max(mesh.Bounds.Size / 2, new(1e-6f));
        Write(writer, centre);
        Write(writer, half);
        writer.Write(mesh.Matte);
        writer.Write(mesh.Positions.Length);
        writer.Write(mesh.Triangles.Length);
        for (int i = 0; i < mesh.Positions.Length; i++)
        {
            // Maps the bounding box to -32767..32767 on each axis. If x runs from 0 to 2, centre
            // and half are 1, so x = 1.5 gives 16383.5, is stored as 16384 and read back as about
            // 1.50002.
            var quantised = (mesh.Positions[i] - centre) / half * QuantisationScale;
            writer.Write((short)MathF.Round(quantised.X));
            writer.Write((short)MathF.Round(quantised.Y));
            writer.Write((short)MathF.Round(quantised.Z));
            var normal = mesh.Normals[i] * 127;
            writer.Write((sbyte)MathF.Round(normal.X));
            writer.Write((sbyte)MathF.Round(normal.Y));
            writer.Write((sbyte)MathF.Round(normal.Z));
            Write(writer, mesh.Colours[i]);
        }
        foreach (ushort index in mesh.Triangles) writer.Write(index);
    }

    /// <summary>
    /// The Mesh constructor computes the bounds anew from the decoded positions, so they can differ
    /// slightly from those of the written mesh.
    /// </summary>
    static Mesh ReadMesh(BinaryReader reader)
    {
        Vector3 centre = ReadVector(reader);
        Vector3 half = ReadVector(reader);
        bool matte = reader.ReadBoolean();
        int count = reader.ReadInt32();
        var triangles = new ushort[reader.ReadInt32()];
        var positions = new Vector3[count];
        var normals = new Vector3[count];
        var colours = new Colour[count];
        for (int i = 0; i < count; i++)
        {
            positions[i] = centre + new Vector3(reader.ReadInt16(), reader.ReadInt16(), reader.ReadInt16()) / QuantisationScale * half;
            // Rounding to bytes changes the length a little, so it is set to 1 again.
            normals[i] = Vector3.Normalize(new(reader.ReadSByte(), reader.ReadSByte(), reader.ReadSByte()));
            colours[i] = ReadColour(reader);
        }
        for (int i = 0; i < triangles.Length; i++) triangles[i] = reader.ReadUInt16();
        return new(positions, normals, colours, triangles, matte);
    }

    // ---- clips

    static void WriteClips(BinaryWriter writer, ClipSet set)
    {
        writer.Write(set.Name);
        WriteMany(writer, set.Clips, (w, clip) =>
        {
            w.Write(clip.Name);
            w.Write(clip.Length);
            w.Write(clip.Loop);
            WriteMany(w, clip.Tracks, (v, track) =>
            {
                v.Write(track.Part);
                WriteMany(v, track.Offset, WriteKey);
                WriteMany(v, track.Turn, WriteKey);
                WriteMany(v, track.Scale, WriteKey);
            });
            WriteMany(w, clip.Events, (v, e) => { v.Write(e.Name); v.Write(e.Value); v.Write(e.Time); });
        });
    }

    static ClipSet ReadClips(BinaryReader reader) => new(reader.ReadString(), ReadMany(reader, r => new Clip(
        r.ReadString(), r.ReadSingle(), r.ReadBoolean(),
        ReadMany(r, t => new Track(t.ReadString(), ReadMany(t, ReadKey), ReadMany(t, ReadKey), ReadMany(t, ReadKey))),
        ReadMany(r, e => new ClipEvent(e.ReadString(), e.ReadInt32(), e.ReadSingle())))));

    /// <summary>
    /// Key is the keyframe of this namespace, which hides the keyboard's Engine.Key here.
    /// </summary>
    static void WriteKey(BinaryWriter writer, Key key) { writer.Write(key.Time); Write(writer, key.Value); writer.Write(key.Sharp); }
    static Key ReadKey(BinaryReader reader) => new(reader.ReadSingle(), ReadVector(reader), reader.ReadBoolean());

    // ---- helpers

    static void WriteMany<T>(BinaryWriter writer, IReadOnlyCollection<T> items, Action<BinaryWriter, T> write)
    {
        writer.Write(items.Count);
        foreach (var item in items) write(writer, item);
    }

    /// <summary>
    /// The count that WriteMany puts first gives the array's length; an empty list is just a 0.
    /// </summary>
    static T[] ReadMany<T>(BinaryReader reader, Func<BinaryReader, T> read)
    {
        var items = new T[reader.ReadInt32()];
        for (int i = 0; i < items.Length; i++) items[i] = read(reader);
        return items;
    }

    static void Write(BinaryWriter writer, Vector3 v) { writer.Write(v.X); writer.Write(v.Y); writer.Write(v.Z); }
    static void Write(BinaryWriter writer, Colour c) { writer.Write(c.R); writer.Write(c.G); writer.Write(c.B); writer.Write(c.A); }
    static Colour ReadColour(BinaryReader reader) =>
        new(reader.ReadByte(), reader.ReadByte(), reader.ReadByte(), reader.ReadByte());
    static Vector3 ReadVector(BinaryReader reader) =>
        new(reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle());
}
