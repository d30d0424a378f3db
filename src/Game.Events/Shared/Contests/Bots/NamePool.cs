using Zarnock.Game.App;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Events.Shared;

/// <summary>Hands out the names of the player's language at random, and none a second time before all others have had their turn.</summary>
public sealed class NamePool(TournamentBotsConfig config)
{
    readonly List<string> m_left = [];
    string m_language = "";

    /// <param name="except">Somebody has it already.</param>
    /// <returns>Empty when there are no names at all.</returns>
    public string Draw(string except = "")
    {
        m_left.Remove(except);
        if (m_left.Count == 0 || m_language != Terms.CurrentLanguage) Refill(except);
        if (m_left.Count == 0) return "";

        var name = m_left.Random();
        m_left.Remove(name);
        return name;
    }

    /// <summary>Names that differ from each other, if the language has so many.</summary>
    public IEnumerable<string> Draw(int count, string except)
    {
        if (m_left.Count <= count) m_left.Clear();
        for (var i = 0; i < count; i++) yield return Draw(except);
    }

    void Refill(string except)
    {
        m_language = Terms.CurrentLanguage;
        m_left.Clear();
        m_left.AddRange((config.GetBotNamesList(m_language) ?? config.GetBotNamesList("English"))?.BotNamesList ?? []);
        m_left.Remove(except);
    }
}
