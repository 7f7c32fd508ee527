/*
 * Checks that printed cards keep their pattern and are recognized in pictures. A detector is
 * created for a list of cards and searches photos of the cards on a table, generated TestPictures
 * or the frames of a video. What it returns is compared with the cards that were put into the
 * picture. SeesPossibleCard is asked after a search and tells about that search, so the order of
 * these calls matters.
 */
using System.Numerics;
using Content.Cards;
using Desktop;
using Desktop.Cards;
using Game;
using OpenCvSharp;
using Workbench;

namespace Tests;

public sealed class CardTests : TempFolder
{
    static readonly List<MARMarker> melee = MARData.GetRorazMarkerData(ECardType.Melee);

    /// <summary>
    /// Adds up the corner coordinates of the panes of 60 patterns; a change that moves the sum by
    /// more than 5 fails.
    /// </summary>
    [Fact]
    public void The_pattern_of_printed_cards_never_changes() => Assert.Equal(15_083_581,
        Enumerable.Range(1, 60)
            .SelectMany(static number => new GlassPattern(number).Generate())
            .SelectMany(static pane => pane.Corners)
            .Sum(static corner => (double)corner.X + corner.Y),
        5.0);

    [Fact]
    public void Every_card_is_found_on_its_table() =>
        Parallel.ForEach(Enum.GetValues<ECardType>().Select(MARData.GetRorazMarkerData), static cards =>
        {
            // Each card type has a detector of its own, created inside the loop body, so the
            // parallel searches share none.
            using var detector = new CardVision().CreateDetector(cards);
            List<CardDetection> FindOnTable(MARMarker card)
            {
                var table = new PictureCamera(Path.Combine(Play.ContentFolder, card.OnTable)).Next(null)!;
                return detector.Search(table, thorough: false);
            }
            // The lists are equal only if each picture yields its own card once: a missed, doubled
            // or mistaken card shifts or changes the sequence.
            Assert.Equal(cards, cards.SelectMany(FindOnTable).Select(static detection => detection.Card));
        });

    [Fact]
    public void Two_cards_are_found_at_their_positions_and_an_unknown_one_is_not()
    {
        using var detector = new CardVision().CreateDetector(melee);
        using var two = new TestPicture(1);
        two.Picture.SetTo(Scalar.Tan);
        // The corners are collected in the order in which the detections are expected, with the
        // right-hand card first, so that they can be paired below.
        Vector2[] corners = [.. two.AddCard(melee[2], new(980, 360)), .. two.AddCard(melee[7], new(300, 360))];
        var found = detector.Search(two.Take(), thorough: false);
        Assert.Equal([melee[2], melee[7]], found.Select(static detection => detection.Card));
        // Pairs found and true corners one by one, which relies on the order checked just before;
        // each may be up to 12 pixels off.
        Assert.All(found.SelectMany(static detection => detection.Corners).Zip(corners, Vector2.Distance),
            static error => Assert.InRange(error, 0, 12));

        using var foreign = new TestPicture(4);
        foreign.Picture.SetTo(Scalar.Tan);
        foreign.AddCard(melee[2], foreign: true);
        Assert.Empty(detector.Search(foreign.Take(), thorough: true));
        // A foreign card is not reported as a detection but still counts as a possible card,
        // whereas a background without a card does not.
        Assert.True(detector.SeesPossibleCard());
        using var letters = new TestPicture(5, PhotoCondition.Print).DrawBackground();
        Assert.Empty(detector.Search(letters.Take(), thorough: true));
        Assert.False(detector.SeesPossibleCard());
    }

    [Theory]
    [InlineData(PhotoCondition.Steep)]
    [InlineData(PhotoCondition.Desk)]
    [InlineData(PhotoCondition.Print)]
    public void A_thorough_search_finds_cards_in_difficult_pictures(object condition)
    {
        using var detector = new CardVision().CreateDetector(melee);
        int found = Enumerable.Range(0, 8).Count(number =>
        {
            using var picture = new TestPicture(number, (PhotoCondition)condition).DrawBackground();
            picture.AddCard(melee[number]);
            // The pattern matches a list of exactly one detection, so a second, false find makes
            // the picture count as a failure.
            return detector.Search(picture.Take(), thorough: true) is [var detection] && detection.Card == melee[number];
        });
        // One of the eight pictures may fail.
        Assert.InRange(found, 7, 8);
    }

    [Fact]
    public void A_camera_delivers_pictures_until_it_is_lost()
    {
        string video = Path.Combine(folder, "video.avi");
        // The writer is disposed before the camera opens the video, so the file is complete by
        // then. It has a single frame, so the second call of Next finds none and reports the
        // camera as lost.
        using (var picture = Cv2.ImRead(Path.Combine(Play.ContentFolder, melee[0].OnTable)))
        using (var writer = new VideoWriter(video, VideoCaptureAPIs.OPENCV_MJPEG, FourCC.MJPG, 30, picture.Size()))
            writer.Write(picture);

        using var detector = new CardVision().CreateDetector(melee);
        using var camera = new DeviceCamera(new(video));
        var frame = camera.Next(null);
        Assert.Equal(melee[0], Assert.Single(detector.Search(frame, thorough: false)).Card);
        Assert.Equal(EVisionError.CameraLost, Assert.Throws<VisionException>(() => camera.Next(frame)).Error);
    }
}
