using System.Text;

namespace Zarnock.Tools.Content;

/// <summary>
/// The masks that were chosen for sayings, for people to change. They stand below their saying, so that a changed saying has none any more.
/// </summary>
static class MaskFile
{
    const string Remarks = """
        # Which letters of each saying the player has to find: "#" stands for one. An empty line ends a saying. In the campaign four masks follow
        # each: for players who find such levels hard, for most, for those who find them easy, and for those who never fail.
        # Change what you like: the baker tells when thinking is not enough any more. A saying that is missing here gets its masks by itself;
        # "content masks" writes them down, so that they stay as they are.

        """;

    public sealed record Entry(string Mask, int Line);

    /// <summary>"masks/campaign.en.txt" belongs to "quotes/campaign.en.txt".</summary>
    public static string PathOf(string sayings) => Path.GetFullPath(Path.Combine(sayings, "../../masks", Path.GetFileName(sayings)));

    public static Dictionary<string, List<Entry>> Read(string file)
    {
        var entries = new Dictionary<string, List<Entry>>();
        if (!File.Exists(file)) return entries;
        List<Entry>? masks = null;
        foreach (var (index, content) in File.ReadLines(file).Index())
        {
            var text = content.Trim();
            if (text == "") masks = null;
            // A mask may begin with "#" too, but no saying does.
            else if (masks is not null) masks.Add(new(text, index + 1));
            else if (text[0] != '#' && !entries.TryAdd(text, masks = [])) throw new ContentMistake(file, index + 1, "This saying has other masks above.");
        }
        return entries;
    }

    public static void Write(string file, IEnumerable<(string Saying, IEnumerable<string> Masks)> entries)
    {
        var text = new StringBuilder(Remarks);
        foreach (var (saying, masks) in entries) text.Append($"\n{saying}\n{string.Join('\n', masks)}\n");
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text.ToString());
    }
}
