/*
 * Checks how preferences, ids and files survive damage, loss and competing access. The constructor
 * points Device.DataFolder at the test's folder, so a test can plant files there, call Prefs,
 * Identity or Files, and compare what is on disk. Order matters in the assertions: a tuple is
 * evaluated from left to right, so Identity.Player is read, and can repair its files, before their
 * text is compared.
 */
using System.Runtime.ExceptionServices;
using Engine;

namespace Tests.Engine;

public sealed class DeviceTests : TempFolder
{
    const string Id = "0f8fad5b-d9cb-469f-a165-70867728950e";

    public DeviceTests() => Device.DataFolder = folder;

    string Text(string file) => File.ReadAllText(Path.Combine(folder, file));

    [Theory]
    [InlineData("")]
    [InlineData("null")]
    [InlineData("""{"MusicVolume":null}""")]
    [InlineData("""{"MusicVolume":"3""")]
    public void Damaged_preferences_are_renamed_and_the_player_keeps_the_account(string damaged)
    {
        // Reading both ids first fixes them before the preferences are damaged.
        var ids = (Identity.Player, Identity.Guest);
        Assert.NotEqual(ids.Player, ids.Guest);
        Write("preferences.json", damaged);
        Prefs.Set("MusicVolume", 5);
        Assert.Equal(damaged, Text("preferences.json.damaged-1"));
        Assert.Equal("""{"MusicVolume":"5"}""", Text("preferences.json"));
        Assert.Equal(ids, (Identity.Player, Identity.Guest));
    }

    /// <summary>
    /// The second text begins with "?" and breaks off within a key, so it is not valid JSON, yet
    /// the id in it must still be found.
    /// </summary>
    [Theory]
    [InlineData($$"""{"PlayerId":"{{Id}}"}""")]
    [InlineData($$"""?"PlayerId":"{{Id}}","Mus""")]
    public void An_id_among_the_preferences_moves_to_its_own_file(string preferences)
    {
        Write("preferences.json", preferences);
        Prefs.Set("MusicVolume", 5);
        Assert.Equal((Id, Id), (Identity.Player, Text("player.id")));
    }

    [Theory]
    [InlineData(null)]
    [InlineData("")]
    [InlineData("0f8fad5b-d9cb")]
    public void A_lost_or_damaged_id_is_restored_from_its_copy(string? damaged)
    {
        string id = Identity.Player;
        // The files are damaged one after the other. The second round relies on the first having
        // restored "player.id", which is then the only intact copy; null means that the file is
        // just missing.
        foreach (var file in new[] { "player.id", "server/player.id" })
        {
            File.Delete(Path.Combine(folder, file));
            if (damaged != null) Write(file, damaged);
            Assert.Equal((id, id, id), (Identity.Player, Text("player.id"), Text("server/player.id")));
        }
    }

    [Fact]
    public void A_damaged_id_without_an_intact_copy_stops_the_start_and_is_not_overwritten()
    {
        Write("guest.id", "damaged, but not read here");
        Identity.Check();
        foreach (var file in new[] { "player.id", "server/player.id" }) Write(file, "0f8fad5b-d9cb");
        Assert.Matches("player.id.* --data ", Assert.Throws<IOException>(Identity.Check).Message);
        Assert.Equal("0f8fad5b-d9cb", Text("player.id"));
    }

    [Fact]
    public void A_folder_can_only_be_used_by_one_running_game()
    {
        using (var first = Files.LockFolder(folder))
        {
            Assert.NotNull(first);
            Assert.Null(Files.LockFolder(folder));
        }
        using var next = Files.LockFolder(folder);
        Assert.NotNull(next);
    }

    [Fact]
    public void Simultaneous_writes_leave_one_complete_file()
    {
        string path = Path.Combine(folder, "file");
        Parallel.For(0, 8, i => Files.WriteAtomic(path, [.. Enumerable.Repeat((byte)i, 50_000)]));
        Assert.Equal([path], Directory.GetFiles(folder));
        // Each writer fills the file with its own byte value. A single group of 50,000 equal bytes
        // shows that no two writes were mixed and none was cut short; the line above shows that no
        // temporary file is left.
        Assert.Equal(50_000, Assert.Single(File.ReadAllBytes(path).CountBy(value => value)).Value);
    }

    /// <summary>A folder of that name blocks the write, like an old file on Windows that a program is reading.</summary>
    [Fact]
    public void A_blocked_write_is_retried()
    {
        string path = Path.Combine(folder, "file");
        Directory.CreateDirectory(path);
        // The event is raised at the throw, before a catch block runs, so the first failure itself
        // clears the way for the retry. It is raised for the whole process, hence the Exists test
        // here and the removal in the finally block.
        void removeFolder(object? sender, FirstChanceExceptionEventArgs e)
        {
            if (Directory.Exists(path)) Directory.Delete(path);
        }
        AppDomain.CurrentDomain.FirstChanceException += removeFolder;
        try { Files.WriteAtomic(path, [7]); }
        finally { AppDomain.CurrentDomain.FirstChanceException -= removeFolder; }
        Assert.Equal([7], File.ReadAllBytes(path));
    }
}
