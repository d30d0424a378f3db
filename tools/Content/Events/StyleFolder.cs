/*
 * Packs the sources of one style of an event into a zip archive. All finds the folders two levels
 * below "events/styles", first the event and then the style, and the path of a folder gives both
 * names. Make reads the colours, checks the texts, draws the pictures and writes them into an
 * archive in memory, which it hands on under the event's address. A missing text stops it with a
 * ContentMistake.
 */
using System.IO.Compression;
using System.Text;
using Zarnock.Engine;
using Zarnock.Game.Events;
using Zarnock.Game.Flow.Palettes;
using Zarnock.Game.Services;

namespace Zarnock.Tools.Content;

/// <summary>
/// What an event wears in one of its runs: its colours in "style.json", its words in "texts.csv" in place of the event's own, and pictures
/// in place of those with the same names. A reminder of its own announces the run.
/// </summary>
sealed class StyleFolder(string folder)
{
    /// <param name="Terms">The event's terms begin so.</param>
    sealed record Style(string Terms = "", Dictionary<string, Color>? Colors = null);

    const int ReminderPriority = 80;
    const string Reminder = "reminder";

    public string StyleId { get; } = Path.GetFileName(folder);
    public string EventName { get; } = Path.GetFileName(Path.GetDirectoryName(folder)!);
    /// <summary>
    /// Sorted by ordinal, so that the order doesn't hang on the file system or the culture.
    /// </summary>
    public IEnumerable<string> Sources => Directory.GetFiles(folder).Order(StringComparer.Ordinal);

    public static string Address(string eventName) => $"Zarnock/Styles/{eventName}/";

    /// <summary>
    /// "is var root" matches whatever comes and only names it. Without that folder there are no
    /// styles, which is no mistake.
    /// </summary>
    public static StyleFolder[] All(string calendar) => Served.Source(calendar, "events/styles") is var root && Directory.Exists(root)
        ? [.. Directory.GetDirectories(root).SelectMany(Directory.GetDirectories).Order(StringComparer.Ordinal).Select(folder => new StyleFolder(folder))]
        : [];

    /// <summary>The archive that the game fetches.</summary>
    public Baked Make()
    {
        var files = new EventsReskinFilesData();
        var style = SettingsBaker.Read<Style>(Path.Combine(folder, "style.json"));
        var pictures = Directory.GetFiles(folder, "*.svg").Order(StringComparer.Ordinal).ToArray();
        var bytes = new MemoryStream();
        // This block must end before the bytes are taken, since the archive writes its directory
        // of entries only when it is disposed. ToArray still works on the stream that is closed
        // with it.
        using (var archive = new ZipArchive(bytes, ZipArchiveMode.Create))
        {
            Add($"{files.DataFolderName}/{files.LocalizationFileName}", Encoding.UTF8.GetBytes(ReadTexts(style.Terms)));
            // Title and subtitle are terms, not texts. With Terms "autumn" they are "autumn.title"
            // and "autumn.reminder", which ReadTexts has just found in the texts.
            Add($"{files.DataFolderName}/{files.NotificationFileName}", Encoding.UTF8.GetBytes(PaletteJson.Write(
                new RegularEventNotificationJsonData { Title = $"{style.Terms}.title", SubTitle = $"{style.Terms}.{Reminder}", Priority = ReminderPriority })));
            Add($"{files.DataFolderName}/{files.StyleFileName}", Encoding.UTF8.GetBytes(PaletteJson.Write(new VelkPaletteVisualData
            {
                ColorDataList = [.. (style.Colors ?? []).Select(color => new Game.Ui.Palette.ColorData { Id = color.Key, Color = color.Value })],
                SpriteDataList = [.. pictures.Select(Path.GetFileNameWithoutExtension).Select(name => new SpriteConverterData { Id = name!, SpriteName = name! })],
            })));
            // "moon.svg" goes in as "moon-min" with the format's ending, while the style above
            // lists it as plain "moon".
            foreach (var picture in pictures) Add($"{files.SpritesFolderName}/{Path.GetFileNameWithoutExtension(picture)}-min{files.SpritesFormat}", AtlasBaker.DrawPng(picture));

            void Add(string path, byte[] content)
            {
                // An archive in create mode takes one open entry at a time, and an entry's time
                // can't be set once it was opened. So the time comes first, and the stream closes
                // before the next Add.
                var entry = archive.CreateEntry(path);
                // The same sources make the same archive.
                entry.LastWriteTime = new DateTimeOffset(2024, 1, 1, 0, 0, 0, TimeSpan.Zero);
                using var stream = entry.Open();
                stream.Write(content);
            }
        }
        return Served.File($"{Address(EventName)}{StyleId}.zip", bytes.ToArray());
    }

    string ReadTexts(string terms)
    {
        var file = Path.Combine(folder, "texts.csv");
        var text = File.ReadAllText(file);
        TranslationBaker.Check(file, text);
        // A term counts only at the start of a line after the first, with a comma right behind it,
        // so a mention in the middle of a line is not enough.
        foreach (var term in (string[])[$"{terms}.title", $"{terms}.short", $"{terms}.description", $"{terms}.{Reminder}"])
            if (!text.Contains($"\n{term},", StringComparison.Ordinal)) throw new ContentMistake(file, 1, $"\"{term}\" is missing.");
        return text;
    }
}
