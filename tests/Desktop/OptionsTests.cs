/*
 * Checks which command lines Options.Read refuses, by returning null, and what it prints about
 * them.
 */
using Desktop;

namespace Tests;

public sealed class OptionsTests
{
    /// <summary>
    /// Either kind of option is valid without the other, and their order makes no difference.
    /// </summary>
    [Theory]
    [InlineData(true, "--restore", "--lessons", "none")]
    [InlineData(true, "--server", "http://10.0.0.7:18080")]
    [InlineData(false, "--server", "http://10.0.0.7:18080", "--restore")]
    [InlineData(false, "--lessons", "all", "--server", "http://10.0.0.7:18080")]
    public void Options_for_the_local_server_are_refused_together_with_another_server(
        bool isValid, params string[] arguments) =>
        Assert.Equal(isValid, Options.Read(arguments) is not null);

    [Theory]
    [InlineData("--server 10.0.0.7:18080", "--restore", "--server", "10.0.0.7:18080")]
    [InlineData("--size", "--size")]
    [InlineData("--sever", "--sever", "http://10.0.0.7:18080")]
    public void An_invalid_option_is_named_in_the_message(string named, params string[] arguments)
    {
        var standardError = Console.Error;
        using var output = new StringWriter();
        Console.SetError(output);
        try { Assert.Null(Options.Read(arguments)); }
        finally { Console.SetError(standardError); }
        Assert.StartsWith($"Invalid option: {named}\n", output.ToString());
    }
}
