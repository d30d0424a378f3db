/*
 * Turns the command line into an Options record. Parse handles the first argument, calls itself
 * for the rest and adds its own setting to that result, so a later Answer or Mistake is kept
 * beside the flags before it.
 */
using Zarnock.Engine.Platform;

namespace Zarnock.Desktop;

/// <summary>What the command line asks for.</summary>
sealed record Options(string? Saves = null, bool IsHeadless = false, bool IsDebug = false)
{
    const string Usage = """
        Usage: zarnock [--saves FOLDER] [--headless] [--debug]
          --saves FOLDER  keeps the saves there: a second player, or a fresh beginning
          --headless      goes through the whole start without a window, as fast as it can, and ends at the menu
          --debug         adds the debug console
          --help          tells this
          --version       tells which Zarnock this is
        """;

    /// <summary>What is told in place of a game.</summary>
    public string? Answer { get; private init; }

    /// <summary>Why the command line makes no sense.</summary>
    public string? Mistake { get; private init; }

    /// <summary>
    /// The order of the arms matters: "--saves --debug" fails the test for a leading dash and falls
    /// through to the mistake about the folder. Of two --saves the first wins, as its value is set
    /// last. Only the form with "=" takes a folder that starts with a dash.
    /// </summary>
    public static Options Parse(ReadOnlySpan<string> args) => args switch
    {
        [] => new(),
        ["--help" or "-h", ..] => new() { Answer = Usage },
        ["--version", ..] => new() { Answer = $"Zarnock {Device.Current.AppVersion}" },
        ["--headless", .. var rest] => Parse(rest) with { IsHeadless = true },
        ["--debug", .. var rest] => Parse(rest) with { IsDebug = true },
        ["--saves", { Length: > 0 } folder, .. var rest] when folder[0] != '-' => Parse(rest) with { Saves = folder },
        [['-', '-', 's', 'a', 'v', 'e', 's', '=', _, ..] option, .. var rest] => Parse(rest) with { Saves = option["--saves=".Length..] },
        ["--saves" or "--saves=", ..] => new() { Mistake = "--saves needs a folder." },
        [var unknown, ..] => new() { Mistake = $"There is no option \"{unknown}\"." },
    };
}
