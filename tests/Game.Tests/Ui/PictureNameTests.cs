/*
 * Gathers picture names in all languages from the content tables and the albums file, puts each on
 * a collection tile, and lists those whose text is wider than its box. Two patterns decide what
 * counts as a name, so a new kind of key in the tables has to match them to be checked.
 */
using System.Text.RegularExpressions;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Events;
using Zarnock.Testing;

namespace Zarnock.Game.Tests.Ui;

public sealed partial class PictureNameTests
{
    /// <summary>What is kept of months, books, albums and constellations stands on the same small cards, and its names come from many tables.</summary>
    [Fact]
    public void The_name_of_every_picture_fits_its_card_in_all_languages()
    {
        using var host = new UiHost();
        var content = SourceFile.Beside("../../../content");
        var tables = Directory.GetFiles(Path.Combine(content, "events"), "texts.csv", SearchOption.AllDirectories)
            .Append(Path.Combine(content, "calendar/months.csv")).Append(Path.Combine(content, "translations/events.csv"));
        // The first value of a row is its key and the rest are the translations, hence Skip(1).
        var names = tables.SelectMany(table => CsvFile.Read(File.ReadAllText(table))).Where(row => NamesPicture.IsMatch(row.Values[0])).SelectMany(row => row.Values.Skip(1))
            .Concat(AlbumName.Matches(File.ReadAllText(Path.Combine(content, "events/albums/albums.json"))).Select(name => name.Groups[1].Value)).Distinct().ToList();
        // Without this, a moved folder or a pattern that matches nothing would leave no tiles, and
        // the check below would pass on an empty list.
        Assert.True(names.Count > 200);

        var tiles = names.ConvertAll(name => CollectionTiles.Tile(Color.White, name, Color.White, ""));
        new Scene("Tiles").Add(new Node("Canvas") { new Canvas(), tiles });
        // The text has to be laid out before its ResultSize is read.
        host.Step(2);
        Assert.Empty(tiles.Select(static tile => tile.FindBelow<Glyphora>()!).Where(static text => text.ResultSize.X > text.Rect.Width)
            .Select(static text => $"{text.Text}: {text.ResultSize.X} of {text.Rect.Width}"));
    }

    /// <summary>
    /// Takes keys such as "picture3" or "album.name", and star keys except those whose next word
    /// begins with one listed here: "stars.title" is left out.
    /// </summary>
    [GeneratedRegex(@"^picture\d$|^\w+\.name$|^stars\.(?!short|title|token|rules|description|completed)")]
    private static partial Regex NamesPicture { get; }

    [GeneratedRegex("\"(?:English|French|German|Portuguese|Russian|Spanish)\": \"([^\"]*)\"")]
    private static partial Regex AlbumName { get; }
}
