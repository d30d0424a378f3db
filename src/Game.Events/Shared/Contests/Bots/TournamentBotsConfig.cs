using Zarnock.Engine.Platform;
using Zarnock.Game.App;

namespace Zarnock.Game.Events.Shared;

/// <summary>What rivals are called. It is baked from <c>content/events/rivals.csv</c>.</summary>
public sealed class TournamentBotsConfig
{
    internal List<TournamentBotNameData> m_tournamentBotNameDataList = [];

    public TournamentBotNameData? GetBotNamesList(string language) => m_tournamentBotNameDataList.Find(data => data.SystemLanguage == language);

    /// <summary>What a rival, whose name was drawn in some language, is called in the player's.</summary>
    public string Translate(string name)
    {
        if (GetBotNamesList(Terms.CurrentLanguage) is not { } own || own.BotNamesList.Contains(name)) return name;
        var line = m_tournamentBotNameDataList.Select(data => data.BotNamesList.IndexOf(name)).Max();
        return own.BotNamesList.ElementAtOrDefault(line) ?? name;
    }

    /// <summary>Reads a table under a heading, in which each language has a column of names and one for remarks. Lines may end early.</summary>
    public static List<TournamentBotNameData> ParseBotNames(string table)
    {
        var lines = table.ReplaceLineEndings("\n").Split('\n').Skip(1).Select(line => line.Split(',')).ToList();
        return
        [
            .. Language.All.Select((language, index) => new TournamentBotNameData
            {
                SystemLanguage = language.Name,
                BotNamesList = [.. lines.Select(cells => cells.ElementAtOrDefault(2 * index) ?? "").Where(name => name != "")],
            }),
        ];
    }
}

public sealed class TournamentBotNameData
{
    /// <summary>By its English name.</summary>
    public string SystemLanguage { get; set; } = "";

    public List<string> BotNamesList { get; set; } = [];
}
