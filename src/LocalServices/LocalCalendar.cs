using System.Globalization;
using System.Net;
using Zarnock.Engine.Assets;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Save;

namespace Zarnock.LocalServices;

/// <summary>Gives out the month of any year. Twelve came with the program; each gets its year, and its days their ids, when it is asked for.</summary>
public sealed class LocalCalendar() : LocalEndpoint("calendar")
{
    readonly string m_key = VelkLiteProcessor.GetKey(GameSettings.Get<VelkConfigContainer>());

    /// <summary>Until there are sayings in a language, its players get the English ones.</summary>
    protected override HttpResponseMessage Answer(HttpRequestMessage request, string[] path)
    {
        if (path is not [var version, "Default", _, var file]
            || !DateTime.TryParseExact(file, "yyyy_M'.txt'", CultureInfo.InvariantCulture, DateTimeStyles.None, out var date)
            || AssetCatalog.Entries.FirstOrDefault(entry => entry.File == $"server/months/{version}/{date.Month}.json") is not { } baked)
            return new(HttpStatusCode.NotFound);

        var month = LevelsJson.Read<MonthlyEventBundle>(File.ReadAllText(baked.FilePath));
        (month.Year, month.BundleId) = (date.Year, date.ToLevelPrefix());
        month.Levels = month.Levels[..month.GetDaysOfMonth()];
        foreach (var (index, level) in month.Levels.Index()) level.Id = level.LevelVariant[0].Id = $"{month.BundleId}_{index + 1:d2}";
        return new(HttpStatusCode.OK) { Content = new StringContent(VelkLiteProcessor.EncryptCompress(LevelsJson.Write(month), m_key)) };
    }
}
