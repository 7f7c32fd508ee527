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
}
