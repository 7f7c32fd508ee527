using System.IO.Enumeration;
using System.Numerics;
using Engine;

namespace Game;

/// <summary>Where a sign is. None covers a face, and each place shows its newest.</summary>
public enum SignPlace { Head, Side, Body, Feet, Ground, Band }

/// <summary>The root of an effect that stays with a unit for as long as it carries some buff.</summary>
public sealed class Sign : Component
{
    public const string File = "Signs";
    /// <summary>Half the width of a sign, in interface units: nearer to the window's edge it would be cut.</summary>
    const float Half = 55;

    /// <summary>The classes of its buffs; * stands for any letters. A buff has the first sign that names it.</summary>
    public string[] Buffs = [];
    /// <summary>None for buffs that are over at once and show in other ways.</summary>
    public SignPlace? Place { get; private set; }
    public SignPlace At { get => Place ?? default; set => Place = value; }
    /// <summary>What it does to the picture of its unit.</summary>
    public Colour Skin = Colour.Clear;
    public float Shrinks = 1, Pace = 1;
    /// <summary>Heard as it takes hold.</summary>
    public string Sound = "";

    public string Effect => field ??= $"{File}#{Name}";

    public bool Tells(string buff) => Buffs.Any(pattern => FileSystemName.MatchesSimpleExpression(pattern, buff));

    public Vector3 On(UnitPicture unit) => At switch
    {
        SignPlace.Head => unit.Crown,
        SignPlace.Side => InView(unit.Crown + new Vector3(-unit.Facing * unit.Radius * 0.8f, -0.3f, 0)),
        SignPlace.Body => unit.Breast,
        SignPlace.Feet => unit.Feet,
        _ => unit.Feet with { Y = 0 },
    };

    static Vector3 InView(Vector3 place)
    {
        var camera = BattleView.Instance.Camera;
        float edge = Camera.ScreenWidth / 2 - Half;
        float left = camera.ToGround(new(-edge, 0)).X;
        float right = camera.ToGround(new(edge, 0)).X;
        return place with { X = Math.Clamp(place.X, left, right) };
    }

    /// <summary>What surrounds a creature is as large as it is; the rest is the same for all.</summary>
    public float SizeOn(UnitPicture unit) => At is SignPlace.Head or SignPlace.Side ? UnitPicture.Large : unit.Fit;
}
