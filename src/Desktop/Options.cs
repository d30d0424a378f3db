namespace Zarnock.Desktop;

/// <summary>What the command line asks for.</summary>
sealed record Options(string? Saves = null, bool IsHeadless = false, bool IsDebug = false)
{
    public const string Usage = """
        Usage: zarnock [--saves FOLDER] [--headless] [--debug]
          --saves FOLDER  keeps the saves there: a second player, or a fresh beginning
          --headless      goes through the whole start without a window, as fast as it can, and ends at the menu
          --debug         adds the debug console
        """;

    /// <summary>Null for a command line that makes no sense.</summary>
    public static Options? Parse(ReadOnlySpan<string> args) => args switch
    {
        [] => new(),
        ["--headless", .. var rest] when Parse(rest) is { } options => options with { IsHeadless = true },
        ["--debug", .. var rest] when Parse(rest) is { } options => options with { IsDebug = true },
        ["--saves", { Length: > 0 } folder, .. var rest] when Parse(rest) is { } options => options with { Saves = folder },
        _ => null,
    };
}
