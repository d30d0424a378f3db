using System.Text;

namespace Zarnock.Tools.Content;

/// <summary>
/// The masks that were chosen for sayings, for people to change. Each stands below its saying, so that a changed saying has none any more.
/// </summary>
static class MaskFile
{
    const string Remarks = """
        # Which letters of each saying the player has to find: "#" stands for one.
        # Change what you like: the baker tells when thinking is not enough any more. A saying that is missing here gets a mask by itself;
        # "content masks" writes it down, so that it stays as it is.

        """;

    public sealed record Entry(string Mask, int Line);

    /// <summary>"masks/campaign.en.txt" belongs to "quotes/campaign.en.txt".</summary>
    public static string PathOf(string sayings) => Path.GetFullPath(Path.Combine(sayings, "../../masks", Path.GetFileName(sayings)));

    public static Dictionary<string, Entry> Read(string file)
    {
        var entries = new Dictionary<string, Entry>();
        if (!File.Exists(file)) return entries;
        var saying = "";
        foreach (var (index, content) in File.ReadLines(file).Index())
        {
            var text = content.Trim();
            // A mask may begin with "#" too, but no saying does.
            if (text == "" || saying == "" && text[0] == '#') continue;
            if (saying == "")
            {
                saying = text;
                continue;
            }
            if (!entries.TryAdd(saying, new(text, index + 1))) throw new ContentMistake(file, index + 1, "This saying has another mask above.");
            saying = "";
        }
        return entries;
    }

    public static void Write(string file, IEnumerable<(string Saying, string Mask)> entries)
    {
        var text = new StringBuilder(Remarks);
        foreach (var (saying, mask) in entries) text.Append($"\n{saying}\n{mask}\n");
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text.ToString());
    }
}
