using Desktop;

namespace Tests;

public sealed class OptionsTests
{
    [Theory]
    [InlineData(true, "--restore", "--lessons", "none")]
    [InlineData(true, "--server", "http://10.0.0.7:18080")]
    [InlineData(false, "--server", "http://10.0.0.7:18080", "--restore")]
    [InlineData(false, "--lessons", "all", "--server", "http://10.0.0.7:18080")]
    public void What_is_for_the_games_own_server_does_not_go_with_another(bool isTaken, params string[] words) =>
        Assert.Equal(isTaken, Options.Read(words) is not null);

    [Theory]
    [InlineData("--server 10.0.0.7:18080", "--restore", "--server", "10.0.0.7:18080")]
    [InlineData("--size", "--size")]
    [InlineData("--sever", "--sever", "http://10.0.0.7:18080")]
    public void What_is_not_understood_is_named(string named, params string[] words)
    {
        var usual = Console.Error;
        using var told = new StringWriter();
        Console.SetError(told);
        try { Assert.Null(Options.Read(words)); }
        finally { Console.SetError(usual); }
        Assert.StartsWith($"Invalid option: {named}\n", told.ToString());
    }
}
