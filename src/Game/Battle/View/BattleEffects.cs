using System.Numerics;
using Engine;

namespace Game;

/// <summary>The effects of a battle. They run in the picture's time, and each is kept for its next use.</summary>
public sealed class BattleEffects(Node group)
{
    readonly List<BattleEffect> all = [];

    /// <summary>Shows a template of Bundle/Effects. It ends with its last grain; one that loops, when it is stopped.</summary>
    /// <returns>None if there is no such effect. Once it has ended it is somebody else's.</returns>
    /// <param name="facing">-1 mirrors it.</param>
    public BattleEffect? Play(string name, Vector3 at, float size = UnitPicture.Large, int facing = 1)
    {
        if (Take(name) is not { } effect) return null;
        effect.Node.LocalPosition = at;
        effect.Node.LocalScale = new(facing * size, size, size);
        effect.Node.LocalRotation = Quaternion.Identity;
        effect.Carrier = null;
        effect.Offset = default;
        effect.Node.SetActive(true);
        return effect;
    }

    /// <summary>The same, going where a unit's feet go. It is stopped when the unit is no longer seen.</summary>
    public BattleEffect? Play(string name, UnitPicture on, Vector3 offset = default, float size = UnitPicture.Large)
    {
        var effect = Play(name, on.Feet + offset, size);
        if (effect is not null)
        {
            effect.Carrier = on;
            effect.Offset = offset;
        }
        return effect;
    }

    /// <summary>A copy of an effect that is never shown, to read what its components say.</summary>
    public Node? Sample(string name)
    {
        if (Skills.IsNone(name)) return null;
        var shelf = new Node(name, group);
        shelf.SetActive(false);
        return ResourceManager.LoadEffectPrefab(name)?.Instantiate(shelf);
    }

    BattleEffect? Take(string name)
    {
        foreach (var idle in all) if (!idle.Node.Active && idle.Name == name) return idle;
        if (Skills.IsNone(name)) return null;
        if (ResourceManager.LoadEffectPrefab(name) is not { } template)
        {
            Journal.Once($"no effect \"{name}\"");
            return null;
        }
        all.Add(new(name, template, group));
        return all[^1];
    }

    internal void Step(float seconds)
    {
        foreach (var effect in all) if (effect.Node.Active) effect.Step(seconds);
    }

    internal void Clear()
    {
        foreach (var effect in all) effect.Node.SetActive(false);
    }
}

public sealed class BattleEffect
{
    /// <summary>A grain that lives longer is meant to stay until its effect is stopped.</summary>
    const float Lasting = 100;

    readonly List<Particles> parts;
    internal UnitPicture? Carrier;

    internal BattleEffect(string name, Template template, Node group)
    {
        Name = name;
        Node = new(name, group);
        Node.SetActive(false);
        parts = template.Instantiate(Node).GetAllInChildren<Particles>(inactive: true);
        foreach (var part in parts) part.Paused = true;
    }

    public string Name { get; }
    public Node Node { get; }
    public Vector3 Place { get => Node.LocalPosition; set => Node.LocalPosition = value; }
    /// <summary>From the feet of the unit that it goes with.</summary>
    public Vector3 Offset;

    /// <summary>Nothing more comes of it, and what is in the air dies away.</summary>
    public void Stop()
    {
        foreach (var part in parts)
            if (part.Life > Lasting) part.End(); else part.Stop();
    }

    internal void Step(float seconds)
    {
        if (Carrier is { IsSeen: true } && Carrier.Node != null) Node.LocalPosition = Carrier.Feet + Offset;
        else if (Carrier is not null) Stop();
        bool alive = false;
        foreach (var part in parts)
        {
            part.Advance(seconds);
            alive |= part.Alive;
        }
        Node.SetActive(alive);
    }
}
