/*
 * Opens a letter in the mail program, and prints the downloaded levels as an indented tree. The
 * printing goes depth first: a node writes its own line, a bundle adds one for each of its levels,
 * and the children follow one em space deeper.
 */
using System.Globalization;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Loop;
using Zarnock.Game.Levels;
using Zarnock.Game.Save;

namespace Zarnock.Game.App;

/// <summary>For developers who look for a player's trouble.</summary>
public static class CustomDebugLogUtils
{
    /// <summary>
    /// Has to agree with the size of the bundles, or the level numbers printed for neighbouring
    /// ones overlap or leave gaps.
    /// </summary>
    const int LevelsInBundle = 10;
    const char EmSpace = '\u2003';

    /// <summary>Begins a letter in the mail program.</summary>
    public static void SendEmail(string email, string subject, string body) =>
        GameHost.Current.Platform.Opener.Open($"mailto:{email}?subject={Uri.EscapeDataString(subject)}&body={Uri.EscapeDataString(body)}");

    /// <summary>The downloaded files, and the levels in them.</summary>
    public static string LogDownloadedLevelsString() => PrintFileTreeWithContent(PellorFileSystemUtils.GetFileTree(Path.Combine(Folders.Persistent, "remoteLevels")));

    public static string PrintFileTreeWithContent(FileNode? node, int depth = 0)
    {
        if (node is null) return "";
        var text = $"{new string(EmSpace, depth)}{(node.IsFolder ? '↳' : '→')} {node.Name}";
        // Only a text file whose name is a whole number is read as a bundle. The first level in
        // 3.txt is shown as 3 * 10 + 0 + 1 = 31, the tenth as 40.
        if (node.Format == ".txt" && int.TryParse(Path.GetFileNameWithoutExtension(node.Name), CultureInfo.InvariantCulture, out var bundle))
        {
            var levels = LevelsJson.ReadBundle(VelkLiteProcessor.DecryptCompress(File.ReadAllText(node.Path)));
            for (var i = 0; i < levels.Count; i++) text += $"\n{new string(EmSpace, depth + 1)}{levels[i].Id} [{bundle * LevelsInBundle + i + 1}]";
        }
        return $"{text}\n{string.Concat(node.Children.Select(child => PrintFileTreeWithContent(child, depth + 1)))}";
    }
}
