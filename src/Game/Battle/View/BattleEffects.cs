using System.Numerics;
using Engine;

namespace Game;

/// <summary>Plays the effects of a battle, in view time. Each is reused once it has ended.</summary>
public sealed class BattleEffects(Node group)
{
    readonly List<BattleEffect> all = [];

    /// <summary>Plays an effect from Bundle/Effects. One that loops has to be stopped.</summary>
    /// <returns>Null if there is no such effect. Do not use it after its end: by then it may be reused.</returns>
    /// <param name="facing">-1 mirrors it.</param>
    public BattleEffect? Play(string name, Vector3 position, float size = UnitView.DefaultScale, int facing = 1)
    {
        if (Rent(name) is not { } effect) return null;
        effect.Node.LocalPosition = position;
        effect.Node.LocalScale = new(facing * size, size, size);
        effect.Node.LocalRotation = Quaternion.Identity;
        effect.FollowedUnit = null;
        effect.Offset = default;
        effect.Node.SetActive(true);
        return effect;
    }

    /// <summary>Plays an effect that follows a unit's feet. It stops when the unit is no longer visible.</summary>
    public BattleEffect? Play(string name, UnitView on, Vector3 offset = default, float size = UnitView.DefaultScale)
    {
        var effect = Play(name, on.Feet + offset, size);
        if (effect is not null)
        {
            effect.FollowedUnit = on;
            effect.Offset = offset;
        }
        return effect;
    }

    /// <summary>Returns a copy that is never shown, to read an effect's components; null if there is none.</summary>
    public Node? InstantiateHidden(string name)
    {
        if (Skills.IsNone(name)) return null;
        var holder = new Node(name, group);
        holder.SetActive(false);
        return ResourceManager.LoadEffectPrefab(name)?.Instantiate(holder);
    }

    BattleEffect? Rent(string name)
    {
        foreach (var idle in all) if (!idle.Node.Active && idle.Name == name) return idle;
        if (Skills.IsNone(name)) return null;
        if (ResourceManager.LoadEffectPrefab(name) is not { } template)
        {
            Logger.WarnOnce($"no effect \"{name}\"");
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
    /// <summary>Seconds. Particles with a longer life stay until their effect is stopped.</summary>
    const float PermanentLife = 100;

    readonly List<Particles> parts;
    internal UnitView? FollowedUnit;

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
    public Vector3 Position { get => Node.LocalPosition; set => Node.LocalPosition = value; }
    /// <summary>Its offset from the feet of the unit that it follows.</summary>
    public Vector3 Offset;

    /// <summary>Stops emitting particles, and lets the remaining ones disappear.</summary>
    public void Stop()
    {
        foreach (var part in parts)
            if (part.Life > PermanentLife) part.End(); else part.Stop();
    }

    internal void Step(float seconds)
    {
        if (FollowedUnit is { IsVisible: true } && FollowedUnit.Node != null)
            Node.LocalPosition = FollowedUnit.Feet + Offset;
        else if (FollowedUnit is not null) Stop();
        bool alive = false;
        foreach (var part in parts)
        {
            part.Advance(seconds);
            alive |= part.Alive;
        }
        Node.SetActive(alive);
    }
}
