/*
 * Checks which shapes touch, when contacts are reported and what a ray hits. A probe with a small
 * sensor sphere starts far to the left at x = -20; Move places it and runs one fixed step, in
 * which the whole path from its last position is tested. Its listener collects the contacts, whose
 * names and order the tests compare. The ray tests use only the scene and Rays.Cast.
 */
using System.Numerics;
using Engine;

namespace Tests.Engine;

public sealed class OverlapTests : StageTest
{
    sealed class Probe : Component, IOverlapListener
    {
        public readonly List<Contact> Contacts = [];
        public bool StopsAtFirst;

        public string Names => string.Join(' ', Contacts.Select(static contact => contact.Other.Name));

        public void OnTriggerEnter(in Contact contact)
        {
            Contacts.Add(contact);
            // Switching off its own shape within the callback must also drop the contacts that lie
            // further along the same path.
            if (StopsAtFirst) contact.Own.Enabled = false;
        }
    }

    readonly Probe probe;

    public OverlapTests()
    {
        probe = new Node("shot") { Position = new(-20, 0.5f, 0) }.Add<Probe>();
        probe.Node.Add(new SphereShape { Radius = 0.25f, Sensor = true });
    }

    static Shape Body(string name, float x) =>
        (Shape)new Node(name) { Position = new(x, 0, 0) }.Add(new CapsuleShape { Centre = new(0, 0.75f, 0), Height = 1.5f });

    void Move(float x, float y = 0.5f, float z = 0)
    {
        probe.Node.Position = new(x, y, z);
        Frames(1, Clock.FixedStep);
    }

    /// <summary>
    /// The probe's radius of 0.25 adds to each extent. The capsule's radius is 0.5, so its limit is
    /// 0.75 at the side and 1.75 above; beside the cap, the distance to the cap's centre at y = 1
    /// is 0.85. The large sphere has radius 1 and the limit 1.25, but (0.9, 0.9) is 1.27 away.
    /// </summary>
    [Theory]
    [InlineData("capsule", 0.74f, 0.5f, 0, true)]
    [InlineData("capsule", 0.76f, 0.5f, 0, false)]
    [InlineData("capsule", 0, 1.74f, 0, true)]
    [InlineData("capsule", 0.6f, 1.6f, 0, false)] // beside the cap
    [InlineData("box", 3.2f, 0.5f, 0, true)] // its length points along x
    [InlineData("box", 0, 0.5f, 0.8f, false)]
    [InlineData("large sphere", 1.2f, 0, 0, true)]
    [InlineData("large sphere", 0.9f, 0.9f, 0, false)]
    public void Shapes_overlap_within_their_real_extent_only(string kind, float x, float y, float z, bool overlaps)
    {
        if (kind == "capsule") Body(kind, 0);
        else if (kind == "box")
            new Node(kind) { Euler = new(0, 90, 0) }.Add(new BoxShape
            {
                Centre = new(0, 0.5f, 1.5f), Size = new(1, 1, 3),
            });
        else new Node(kind) { LocalScale = new(2) }.Add<SphereShape>();
        probe.Node.Position = new(x, y, z);
        // Without Jump the step would sweep the probe from x = -20 to here and report shapes that
        // it only passed.
        probe.Get<Shape>()!.Jump();
        Move(x, y, z);
        Assert.Equal(overlaps ? kind : "", probe.Names);
    }

    [Theory]
    [InlineData(0, "near")]
    [InlineData(0.9f, "far")] // visible beside the near one, through a corner of its box
    [InlineData(-0.9f, "near")] // only a house is behind, so the corner counts
    [InlineData(-1.1f, null)]
    public void A_ray_hits_the_shape_that_is_visible_at_that_point(float offset, string? hit)
    {
        probe.Node.Destroy();
        // At offset 0.9 the ray is 1.27 from the axis of "near", outside its radius of 1 but
        // inside its bounding box, and only 0.14 from that of "far". At -1.1 it is outside the box
        // as well.
        foreach (var (name, position) in (ReadOnlySpan<(string, Vector3)>)[("near", new(0, 0, 5)), ("far", new(1, 1, 10))])
            new Node(name) { Position = position }.Add(new SphereShape { Radius = 1 });
        new Node("house") { Position = new(-0.5f, -0.5f, 12) }.Add(new BoxShape());
        Frames(1);
        Assert.Equal(hit, Rays.Cast(new(new(offset, offset, 0), Vector3.UnitZ))?.Shape.Name);
    }

    /// <summary>
    /// The scaled box reaches 1 from its centre. Turned by 45 degrees it covers |x| + |z| up to
    /// 1.41, which excludes 0.9 + 0.9 but includes 1.3.
    /// </summary>
    [Theory]
    [InlineData(0, 0.9f, 0.9f, true)]
    [InlineData(45, 0.9f, 0.9f, false)] // its sides are there now
    [InlineData(45, 1.3f, 0, true)]
    public void A_ray_hits_a_rotated_box_only_within_its_rotated_sides(float turn, float x, float z, bool overlaps)
    {
        var land = new Node("land") { LocalScale = new(2) };
        new Node("house", land) { LocalEuler = new(0, turn, 0) }.Add<BoxShape>();
        Frames(1);
        Assert.Equal(overlaps, Rays.Cast(new(new(x, 5, z), -Vector3.UnitY)) is not null);
    }

    [Fact]
    public void A_contact_is_reported_once_until_the_shapes_separate_or_one_is_disabled()
    {
        var body = Body("body", 0);
        // The first three positions are within 0.75 of the body and count as one contact; 3 and 4
        // separate the shapes, so that the next Move(0) reports a second.
        foreach (float x in (float[])[-0.5f, 0, 0.5f, 3, 4]) Move(x);
        Assert.Single(probe.Contacts);
        Move(0);
        body.Enabled = false;
        Move(0);
        Assert.Equal(2, probe.Contacts.Count);
        body.Enabled = true;
        Move(0);
        Assert.Equal(3, probe.Contacts.Count);
    }

    [Theory]
    [InlineData(false, "near far")]
    [InlineData(true, "near")]
    public void A_fast_shot_hits_everything_on_its_path_in_order(bool stops, string expected)
    {
        // "far" is created first, so the expected order can only come from the path.
        Body("far", 6);
        Body("near", 2);
        probe.StopsAtFirst = stops;
        Move(20);
        Assert.Equal(expected, probe.Names);
        // The position is the probe's centre at the first touch: 2 - 0.5 - 0.25.
        Assert.Equal(1.25f, probe.Contacts[0].Position.X, 0.01f);
    }
}
