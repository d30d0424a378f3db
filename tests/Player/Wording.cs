namespace Zarnock.Player;

/// <summary>What is wrong with the words of a text, whatever it looks like. Every text that <see cref="Eye"/> reads on a screen passes through here, in all languages.</summary>
static class Wording
{
    /// <summary>Each completes a sentence that begins with the text: "still has a place to fill in".</summary>
    public static IEnumerable<string> FindFaults(string text)
    {
        yield break;
    }
}
