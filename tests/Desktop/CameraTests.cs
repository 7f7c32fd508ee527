/*
 * Draws one scene with two cameras that show different layers, and compares the middle pixel with
 * and without the first camera. If both are equal, the second camera's figure covers whatever the
 * first one draws there.
 */
using Desktop;
using Engine;
using SkiaSharp;
using Tests.Engine;

namespace Tests;

public sealed class CameraTests : StageTest
{
    [Fact]
    public void A_second_camera_is_drawn_on_top_of_the_first()
    {
        Play.Prepare(Options.Read([])!);
        using var window = new GameWindow(180, 320, visible: false);
        var scene = Templates.Read("cameras", """
            <node>
              <camera name="first" orthographic="true" size="1" mask="Default" pos="0 0.5 -3"/>
              <figure modelName="cloud" shadow="0" scale="2"/>
              <camera name="second" orthographic="true" size="1" mask="Effect" pos="0 0.5 -30" depth="1"/>
              <figure modelName="dewshell_1" shadow="0" layer="Effect"/>
            </node>
            """, "cameras").Instantiate();
        var both = MiddlePixel();
        scene.Child("first")!.SetActive(false);
        Assert.Equal(MiddlePixel(), both);
        // Two empty pictures would be equal too, so the pixel must also show something.
        Assert.NotEqual(SKColors.Black, both);

        SKColor MiddlePixel()
        {
            // A name of its own for each picture keeps tests that run at the same time apart.
            string file = Path.Combine(Path.GetTempPath(), Guid.NewGuid() + ".png");
            window.Frame(0);
            window.SavePicture(file);
            using var picture = SKBitmap.Decode(file);
            File.Delete(file);
            return picture.GetPixel(90, 160);
        }
    }
}
