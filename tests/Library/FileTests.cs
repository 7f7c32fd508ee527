/*
 * Tests file access below the data, cache and thumbnail folders, the installation's id and the
 * search for pictures, inside a temporary folder from TempFolder. The constructor moves the
 * device's data folder into a subfolder of it, so a stray write can land where the tests see it.
 * FileReadWriter and CopyFileToDataPath refuse names that lead outside with an exception, while
 * the cache and thumbnail methods drop the write silently.
 */
using Engine;
using Library;
using QizoUtilities;

namespace Tests.Library;

public class FileTests : TempFolder
{

    public FileTests() => Device.DataFolder = Path.Combine(folder, "data");

    [Fact]
    public void Files_are_written_and_read_inside_their_folder()
    {
        Assert.Null(FileReadWriter.ReadFile("a/b"));
        FileReadWriter.WriteFile("a/b", new([1, 2]));
        Assert.Equal([1, 2], FileReadWriter.ReadFile("a/b"));

        // The leading slash doesn't matter: "/c" and "c" name the same file.
        GameUtils.WriteFileInCache("/c", [3]);
        Assert.True(GameUtils.ExistFileInCache("c"));
        GameUtils.DeleteFileInCache("c");
        Assert.False(GameUtils.ExistFileInCache("c"));

        GameUtils.CopyFileToDataPath([4], "d");
        Assert.True(GameUtils.ExistFileInDataPath("d"));
    }

    [Fact]
    public void An_installation_keeps_its_id_until_a_new_one_is_forced()
    {
        string id = GameUtils.GetUniqueID();
        Assert.Equal(id, GameUtils.GetUniqueID());
        Assert.NotEqual(id, GameUtils.GetUniqueID(force_regen: true));
        // The forced id has replaced the stored one.
        Assert.NotEqual(id, GameUtils.GetUniqueID());
    }

    /// <summary>
    /// The last name leads to a neighbour that merely starts like "StreamingAssets", which a bare
    /// prefix check would let through.
    /// </summary>
    [Theory]
    [InlineData("../../secret.dat")]
    [InlineData("../../../data/../secret.dat")]
    [InlineData("../StreamingAssets-of-others/secret.dat")]
    public void File_names_cannot_lead_out_of_the_folder(string name)
    {
        Write("secret.dat", "secret");
        Assert.Throws<UnauthorizedAccessException>(() => FileReadWriter.ReadFile(name));
        Assert.Throws<UnauthorizedAccessException>(() => FileReadWriter.WriteFile(name, new([1])));
        Assert.Throws<UnauthorizedAccessException>(() => GameUtils.CopyFileToDataPath([1], name));
        GameUtils.WriteFileInCache(name, [1]);
        GameUtils.WriteFileInThumbnail("../" + name, [1]);
        Assert.Null(GameUtils.ReadFileInCache(name));
        var files = Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories);
        // One file in the whole tree proves that no write left anything behind, and its content
        // that none overwrote it.
        Assert.Equal(["secret.dat"], files.Select(path => Path.GetRelativePath(folder, path)));
        Assert.Equal("secret", File.ReadAllText(Path.Combine(folder, "secret.dat")));
    }

    [Fact]
    public void The_players_pictures_are_found_in_all_subfolders()
    {
        // Extensions count in either case, and a space comes back as %20 in the file URI.
        foreach (var name in (string[])["a.PNG", "b/c d.jpeg", "e.txt"]) Write(name, "");
        var found = PictureGallery.GetAllGalleryImagePaths(folder).Order();
        Assert.Equal([new Uri(folder).AbsoluteUri + "/a.PNG", new Uri(folder).AbsoluteUri + "/b/c%20d.jpeg"], found);
        Assert.Empty(PictureGallery.GetAllGalleryImagePaths(folder + "/none"));
    }
}
