/*
 * Reads the options and runs the game; exits with 2 without usable options, and with 1 after a
 * file error.
 */
using Desktop;
using Game;

Notice.ReportUnhandledExceptions();
try
{
    return Options.Read(args) is { } options ? Play.Run(options) : 2;
}
catch (Exception error) when (error is IOException or UnauthorizedAccessException)
{
    Notice.Show(CommonUtil.ByLanguage("로라즈를 시작하지 못했어요: ", "Roraz could not start: ") + error.Message);
    return 1;
}
