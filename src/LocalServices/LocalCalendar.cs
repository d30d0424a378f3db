using System.Globalization;
using System.Net;
using Zarnock.Engine.Assets;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Save;

namespace Zarnock.LocalServices;

/// <summary>
/// Gives out the month of any year. Twelve came with the program, each with one or more sets of sayings, which take turns; a month gets its year, and
/// its days their ids, when it is asked for.
/// </summary>
public sealed class LocalCalendar() : LocalEndpoint("calendar")
{
    /// <summary>In which the first sets are played.</summary>
    const int FirstYear = 2027;

    readonly string m_key = VelkLiteProcessor.GetKey(GameSettings.Get<VelkConfigContainer>());

    /// <summary>Until there are sayings in a language, its players get the English ones.</summary>
    protected override HttpResponseMessage Answer(HttpRequestMessage request, string[] path)
    {
        if (path is not [var version, "Default", _, var file]
            || !DateTime.TryParseExact(file, "yyyy_M'.txt'", CultureInfo.InvariantCulture, DateTimeStyles.None, out var date)
            || FindMonth(version, date) is not { } baked)
            return new(HttpStatusCode.NotFound);

        var month = LevelsJson.Read<MonthlyEventBundle>(File.ReadAllText(baked.FilePath));
        (month.Year, month.BundleId) = (date.Year, date.ToLevelPrefix());
        month.Levels = month.Levels[..month.GetDaysOfMonth()];
        foreach (var (index, level) in month.Levels.Index()) level.Id = level.LevelVariant[0].Id = $"{month.BundleId}_{index + 1:d2}";
        return new(HttpStatusCode.OK) { Content = new StringContent(VelkLiteProcessor.EncryptCompress(LevelsJson.Write(month), m_key)) };
    }

    static AssetEntry? FindMonth(string version, DateTime date)
    {
        var sets = AssetCatalog.Entries.Where(entry => entry.File.StartsWith($"server/months/{version}/{date.Month}.", StringComparison.Ordinal))
            .OrderBy(static entry => entry.File, StringComparer.Ordinal).ToList();
        return sets.Count == 0 ? null : sets[((date.Year - FirstYear) % sets.Count + sets.Count) % sets.Count];
    }
}
