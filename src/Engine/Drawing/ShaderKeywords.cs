namespace Zarnock.Engine.Drawing;

/// <summary>The keywords that are on for every material.</summary>
static class ShaderKeywords
{
    static readonly HashSet<string> s_global = [];

    /// <summary>Grows with each change.</summary>
    public static int Version { get; private set; }

    public static void SetGlobal(string keyword, bool on)
    {
        if (on ? s_global.Add(keyword) : s_global.Remove(keyword)) Version++;
    }

    public static bool IsGlobal(string keyword) => s_global.Contains(keyword);
}
