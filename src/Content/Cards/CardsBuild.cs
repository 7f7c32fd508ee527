/*
 * Turns the cards in MARData into pictures: a small silhouette for the detector, a large print,
 * and that print lying on a table. Run compares a fingerprint of its inputs with the one saved by
 * the last complete build and stops if they match. Otherwise it finds a model for each card,
 * paints the cards in parallel and builds a PDF from the saved prints. The model store and its
 * made-from file must already be in the output folder.
 */
using Engine.Models;
using Game;
using SkiaSharp;

namespace Content.Cards;

/// <summary>Paints each card for the detector, for print and on a table, if anything it depends on changed.</summary>
static class CardsBuild
{
    /// <summary>Names of palette colours, indexed by <see cref="ECardType"/>.</summary>
    static readonly string[] colours = ["blue", "red", "green", "pink"];

    public static void Run(Build build)
    {
        string colourFile = Path.Combine(build.Content, "sprites/colours.csv");
        string fingerprintPath = Path.Combine(build.Output, "cards/made-from");
        // The models take part through the made-from file of their own build, which is far shorter
        // than the models themselves.
        string fingerprint = Build.HashSources("src/Content/Cards")
            + File.ReadAllText(Path.Combine(build.Output, "models.bin.made-from"))
            + File.ReadAllText(colourFile) + string.Concat(MARData.All);
        if (File.Exists(fingerprintPath))
        {
            if (File.ReadAllText(fingerprintPath) == fingerprint) return;
            File.Delete(fingerprintPath); // in case this build is interrupted
        }

        var palette = new Palette(colourFile);
        var store = ModelStore.Open(Path.Combine(build.Output, "models.bin"));
        var modelNames = build.Design["table_roraz"].Rows
            .ToDictionary(static row => row.Int("key"), static row => row["model"]);
        // Looks up all models before any painting, so a card without one stops the build early.
        var models = MARData.All.ToDictionary(static card => card, card =>
            store.Find(modelNames.GetValueOrDefault(card.MarkerId, ""))
                ?? throw new ContentException($"card {card.Number} shows {card.MarkerId}, which has no model"));
        Parallel.ForEach(models, entry =>
        {
            var (card, model) = entry;
            // Each card gets its own renderer, because the depth and pixel buffers belong to the
            // instance and the loop runs on several threads.
            using var creature = new CreatureRenderer(size: 800).Paint(model);
            // a second card of the same creature shows it mirrored
            bool isSecond = MARData.All.First(first => first.MarkerId == card.MarkerId) != card;
            var painter = new CardPainter(card.Number,
                palette.Shades(colours[(int)card.CardType], colourFile), creature, mirrored: isSecond);
            using SKImage marker = painter.Paint(288, 403, withFace: false);
            using SKImage print = painter.Paint(750, 1050, withFace: true);
            using var table = Tabletop.Paint(print, card.Number);
            Save(marker, Path.Combine(build.Output, card.MarkerResource));
            Save(print, Path.Combine(build.Output, card.Print));
            Save(table, Path.Combine(build.Output, card.OnTable));
        });
        WritePrintSheets(build.Output);
        // Comes last, so that a build that failed halfway leaves no fingerprint and runs again in
        // full.
        File.WriteAllText(fingerprintPath, fingerprint);
    }

    static void Save(SKImage image, string path)
    {
        // The rounded corners of a card are transparent, which JPEG cannot store, so the image is
        // first drawn on white.
        using var sheet = SKSurface.Create(new SKImageInfo(image.Width, image.Height));
        sheet.Canvas.Clear(SKColors.White);
        sheet.Canvas.DrawImage(image, 0, 0, SKSamplingOptions.Default);
        using var pixels = sheet.PeekPixels();
        var format = path.EndsWith(".png") ? SKEncodedImageFormat.Png : SKEncodedImageFormat.Jpeg;
        using var bytes = pixels.Encode(format, quality: 92)!;
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, bytes.ToArray());
    }

    /// <summary>Writes a PDF with nine cards of 63 × 88 mm a page and lines to cut along, for A4 or Letter.</summary>
    static void WritePrintSheets(string output)
    {
        const float Millimetre = 72 / 25.4f;
        using var document = SKDocument.CreatePdf(Path.Combine(output, "cards/cards.pdf"));
        using var line = new SKPaint { IsStroke = true, StrokeWidth = 0.1f, Color = SKColors.Silver };
        foreach (var nine in MARData.All.OrderBy(static card => card.CardType).Chunk(9))
        {
            var page = document.BeginPage(210 * Millimetre, 279 * Millimetre); // as wide as A4, as high as Letter
            page.Scale(Millimetre);
            foreach (var (i, card) in nine.Index())
            {
                using var print = SKImage.FromEncodedData(Path.Combine(output, card.Print));
                // The margins centre three columns and three rows: (210 - 3 × 63) / 2 = 10.5 and
                // (279 - 3 × 88) / 2 = 7.5. Card 5 is in column 2 and row 1, so it starts at
                // 136.5, 95.5.
                var bounds = SKRect.Create(10.5f + i % 3 * 63, 7.5f + i / 3 * 88, 63, 88);
                page.DrawImage(print, bounds, SKSamplingOptions.Default);
                page.DrawRect(bounds, line);
            }
            document.EndPage();
        }
    }
}
