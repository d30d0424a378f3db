/*
 * Answers requests for a dated secret level by picking one from the list baked for the requested
 * version, giving it the date's id and sending it packed with the configured key. A path of
 * another shape, a file name that is no exact date or an unknown version gets NotFound.
 */
using System.Globalization;
using System.Net;
using Zarnock.Engine.Assets;
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Save;

namespace Zarnock.LocalServices;

/// <summary>Gives out the secret level of any date: those that came with the program take turns.</summary>
public sealed class LocalSecrets() : LocalEndpoint("secret-levels")
{
    readonly string m_key = VelkLiteProcessor.GetKey(GameSettings.Get<VelkConfigContainer>());

    protected override HttpResponseMessage Answer(HttpRequestMessage request, string[] path)
    {
        if (path is not [var version, "Default", _, var file]
            || !DateOnly.TryParseExact(file, "'dt_'yyyy_MM_dd'.txt'", CultureInfo.InvariantCulture, DateTimeStyles.None, out var date)
            || AssetCatalog.Entries.FirstOrDefault(entry => entry.File == $"server/confessions/{version}.json") is not { } baked)
            return new(HttpStatusCode.NotFound);

        var levels = LevelsJson.Read<List<LevelVariant>>(File.ReadAllText(baked.FilePath));
        // DayNumber counts days from 1 January of year 1, so following dates take following levels
        // and wrap around: with 7 levels, day 15 gives index 1.
        var level = levels[date.DayNumber % levels.Count];
        level.Id = Path.GetFileNameWithoutExtension(file);
        return new(HttpStatusCode.OK) { Content = new StringContent(VelkLiteProcessor.EncryptCompress(LevelsJson.Write(level), m_key)) };
    }
}
