using Desktop;

if (Options.Read(args) is not { } options) return 2;
try
{
    return options.Command switch
    {
        "gallery" => Gallery.Run(options),
        "bench" => Bench.Run(options),
        "skills" => Play.TrySkills(options),
        _ => Play.Run(options),
    };
}
catch (NoWindowException error)
{
    Console.Error.WriteLine("Roraz cannot open its window: " + error.Message);
    return 1;
}
catch (Exception error) when (error is IOException or UnauthorizedAccessException)
{
    Console.Error.WriteLine("Roraz cannot start: " + error.Message);
    return 1;
}
