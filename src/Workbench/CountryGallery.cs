/*
 * Saves pictures of the landscape and the map, each from a freshly built stage. The outer Draw
 * picks the places and zooms whose names contain the wanted text; its local Draw resets the stage,
 * lets CreateWalker or CreateMap build the scene, runs three frames and saves the window's
 * content. Nothing built for one picture carries over to the next on the stage.
 */
using System.Numerics;
using Engine;
using Engine.Models;
using Game;
using Game.Country;

namespace Workbench;

/// <summary>
/// Draws ten places on earth as a walking player sees them, and the map around the start at the zooms 3 to 16,
/// into the folder "country".
/// </summary>
static class CountryGallery
{
    const string Folder = "country/";

    /// <summary>Names of the pictures, positions, and viewing directions in degrees clockwise from north.</summary>
    static readonly (string Name, Geo Position, float Heading)[] places =
    [
        ("start", Geo.Start, 0),
        ("bridge", new(37.63442, 127.00958), 7),
        ("village", new(37.53917, 126.94028), 23),
        ("blossom", new(47.16571, 102.64520), -23),
        ("autumn-lake", new(47.18250, 102.63045), 0),
        ("fields", new(48.84933, 2.34825), -2),
        ("island", new(-14.77071, 123.37194), 6),
        ("oasis", new(19.78656, 77.54362), -18),
        ("snow", new(66.55835, 133.46679), 127),
        ("mountains", new(28.69845, 51.18669), 12),
    ];

    public static void Draw(GameWindow window, string wanted, string folder)
    {
        // Compares with the path, such as "country/map-05", so "country", "map" and "05" all
        // match. Zooms need two digits here and in the file name alike.
        bool IsWanted(string name) => (Folder + name).Contains(wanted, StringComparison.OrdinalIgnoreCase);
        var walks = places.Where(place => IsWanted("field-" + place.Name)).ToList();
        // The second argument is a count: 14 zooms from 3 on, which ends at 16.
        var zooms = Enumerable.Range(3, 14).Where(zoom => IsWanted($"map-{zoom:00}")).ToList();
        // Returns before the reset, so the stage is left alone if no picture is wanted.
        if (walks.Count + zooms.Count == 0) return;
        Stage.Reset();
        using var harness = new GameHarness(static seconds => Stage.Step(seconds));
        foreach (var (name, position, heading) in walks) Draw("field-" + name, () => CreateWalker(position, heading));
        foreach (int zoom in zooms) Draw($"map-{zoom:00}", () => CreateMap(Geo.Start, zoom));

        void Draw(string name, Action setUp)
        {
            Stage.Reset();
            setUp();
            for (int frame = 0; frame < 3; frame++) window.Frame(GameHarness.FrameSeconds);
            window.SavePicture(Path.Combine(folder, Folder, name + ".png"));
        }
    }

    /// <summary>Sets up a summoner in the landscape, seen from behind.</summary>
    static void CreateWalker(Geo position, float heading)
    {
        // Figure and camera are children of this node, so its heading turns both, and the camera
        // stays behind the figure.
        var walker = new Node("Walker") { LocalEuler = new(0, heading, 0) };
        new Node("Summoner", walker) { LocalScale = new(3.6f) }.Add<Figure>().ModelName =
            CommonUtil.GetModel((EPlayerType)1);
        // From 15 up and 15 back, a view 25 degrees downwards meets level ground about 32 units
        // ahead of the camera, 17 beyond the walker.
        var camera =
            new Node("Camera", walker) { LocalPosition = new(0, 15, -15), LocalEuler = new(25, 0, 0) }.Add<Camera>();
        camera.FieldOfView = 72;
        camera.Near = 1;
        camera.Far = 1200;
        camera.Outline = 0.05f;
        var landscape = new Node("Landscape").Add<Landscape>();
        landscape.Walker = walker;
        landscape.Camera = camera;
        landscape.SetOrigin(position);
    }

    static void CreateMap(Geo middle, int zoom)
    {
        // Width and height of a map tile in units of the interface.
        const float Side = 512;
        var camera = new Node("UICamera") { LocalPosition = new(0, 0, -500) }.Add<Camera>();
        camera.Interface = true;
        camera.Orthographic = true;
        var painter = new Node("Map").Add<TilePainter>();
        // In tiles, with fractions, so that the middle of the view can lie anywhere within a tile.
        var centre = middle.ToTile(zoom);
        // Rows of tiles count southwards while y on the stage points up, hence the swapped
        // subtraction. Half a tile east of the centre becomes x = 256.
        Vector3 OnScreen((double X, double Y) tile) =>
            new Vector3((float)(tile.X - centre.X), (float)(centre.Y - tile.Y), 0) * Side;
        // Covers 960 units up and down and 540 to each side, including tiles that are cut off.
        // With centre.Y = 100.3, the rows 98 to 102 are drawn.
        for (int y = (int)Math.Floor(centre.Y - 960 / Side); y < centre.Y + 960 / Side; y++)
            for (int x = (int)Math.Floor(centre.X - 540 / Side); x < centre.X + 540 / Side; x++)
            {
                // A tile's number refers to its corner, but a picture is placed by its middle,
                // hence the halves.
                var picture = new Node("Tile") { LocalPosition = OnScreen((x + 0.5, y + 0.5)) }.Add<Picture>();
                picture.Size = new(Side);
                painter.Show(picture, zoom, x, y);
                foreach (var name in painter.NamesOn(zoom, x, y))
                {
                    // The name is moved 28 units up, so that it does not cover the spot it belongs
                    // to.
                    var position = OnScreen(name.Position.ToTile(zoom)) + new Vector3(0, 28, 0);
                    var label = new Node("Name") { LocalPosition = position }.Add<Label>();
                    label.Text = name.Name.ToString();
                    label.Size = new(300, 40);
                    label.FontSize = 28;
                    label.Colour = Colour.Names["ink"];
                    label.Depth = 1;
                }
            }
    }
}
