using Zarnock.Game.App;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Events.Shared;

/// <summary>Hands out the names of the player's language at random, and none a second time before all others have had their turn.</summary>
public sealed class NamePool(TournamentBotsConfig config)
{
    readonly List<string> m_left = [];
    string m_language = "";

    /// <summary>"Jasper" and "Jasper Loam" would be taken for one person.</summary>
    public static bool AreAlike(string name, string other)
    {
        var (words, others) = (name.Split(' '), other.Split(' '));
        return name != "" && other != "" && (!words.Except(others).Any() || !others.Except(words).Any());
    }

    /// <returns>Empty when there are no names at all.</returns>
    public string Draw() => Draw(1, except: "").First();

    /// <summary>Names that can be told from each other, as long as the language has any.</summary>
    /// <param name="except">Somebody has it already.</param>
    public IEnumerable<string> Draw(int count, string except)
    {
        List<string> taken = [except];
        for (var i = 0; i < count; i++)
        {
            var name = Choose(taken);
            taken.Add(name);
            m_left.Remove(name);
            yield return name;
        }
    }

    string Choose(List<string> taken)
    {
        var free = m_language == Terms.CurrentLanguage ? GetFree() : [];
        if (free.Count == 0)
        {
            m_language = Terms.CurrentLanguage;
            m_left.Clear();
            m_left.AddRange((config.GetBotNamesList(m_language) ?? config.GetBotNamesList("English"))?.BotNamesList ?? []);
            free = GetFree();
        }
        return free.Count > 0 ? free.Random() : "";

        List<string> GetFree() => m_left.FindAll(name => !taken.Exists(other => AreAlike(name, other)));
    }
}
