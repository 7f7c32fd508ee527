using System.IO.Enumeration;
using System.Numerics;
using Engine;

namespace Game;

/// <summary>Where a sign is on its unit. No sign covers the face, and each position shows the newest sign.</summary>
public enum SignPlace { None, Head, Side, Body, Feet, Ground, Band }

/// <summary>The root of an effect that stays with a unit while the unit has one of certain buffs.</summary>
public sealed class Sign : Component
{
    public const string File = "Signs";
    /// <summary>Half the width of a sign, in interface units. The window's edge must not cut it off.</summary>
    const float HalfWidth = 55;

    /// <summary>The classes of its buffs; * matches any characters. A buff has the first sign that matches.</summary>
    public string[] Buffs = [];
    /// <summary>None for buffs that end immediately and are shown in other ways.</summary>
    public SignPlace At;
    /// <summary>How it changes its unit: colour, size and the speed of its clips.</summary>
    public Colour Skin = Colour.Clear;
    public float Shrinks = 1, Pace = 1;
    /// <summary>Played when the buff begins.</summary>
    public string Sound = "";

    public string Effect => field ??= $"{File}#{Name}";

    public bool Matches(string buff) => Buffs.Any(pattern => FileSystemName.MatchesSimpleExpression(pattern, buff));

    public Vector3 PositionOn(UnitView unit) => At switch
    {
        SignPlace.Head => unit.Crown,
        SignPlace.Side => ClampToView(unit.Crown + new Vector3(-unit.Facing * unit.Radius * 0.8f, -0.3f, 0)),
        SignPlace.Body => unit.Chest,
        SignPlace.Feet => unit.Feet,
        _ => unit.Feet with { Y = 0 },
    };

    static Vector3 ClampToView(Vector3 position)
    {
        var camera = BattleView.Instance.Camera;
        float edge = Camera.ScreenWidth / 2 - HalfWidth;
        float left = camera.ToGround(new(-edge, 0)).X;
        float right = camera.ToGround(new(edge, 0)).X;
        return position with { X = Math.Clamp(position.X, left, right) };
    }

    /// <summary>Its scale. Signs beside the head are the same for all units; the others fit their unit.</summary>
    public float SizeOn(UnitView unit) =>
        At is SignPlace.Head or SignPlace.Side ? UnitView.DefaultScale : unit.EffectScale;
}
