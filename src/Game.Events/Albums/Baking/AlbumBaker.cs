using System.Xml.Linq;
using SkiaSharp;
using Zarnock.Game.Events.Albums;
using Zarnock.Game.Services;

namespace Zarnock.Tools.Content;

/// <summary>Makes the albums: cuts the sheet of each page into its cards, and completes the settings with what the sheets say of them.</summary>
sealed class AlbumBaker() : Baker("events/albums", "albums.json")
{
    sealed class Albums
    {
        /// <summary>By the ids of albums and pages, then by languages.</summary>
        public Dictionary<string, Dictionary<string, string>> Names { get; set; } = [];

        public AlbumRemoteData Settings { get; set; } = new();
    }

    const string CatalogId = "album";
    const int CardsInRow = 3;

    public override IEnumerable<Job> Plan(IReadOnlyList<string> files) => files.Select(file => new Job("albums",
        [file, .. Directory.GetFiles(Path.GetDirectoryName(file)!, "*.svg", SearchOption.AllDirectories).Order(StringComparer.Ordinal)], () => Bake(file)));

    static IEnumerable<Baked> Bake(string file)
    {
        var albums = SettingsBaker.Read<Albums>(file);
        var (atlases, sheets) = (new List<(string, string, byte[])>(), new List<Baked>());
        (albums.Settings.CatalogId, albums.Settings.BundleLabel) = (CatalogId, CatalogId);
        foreach (var album in albums.Settings.AlbumSettings)
        {
            List<(string Name, SKBitmap Bitmap)> cards = [], covers = [];
            (album.AlbumNameLocalization, album.CardsAtlasId, album.CategoriesAtlasId) = (NamesOf(album.Id), $"{album.Id}_cards", $"{album.Id}_covers");
            foreach (var page in album.CategoriesSettings)
            {
                var sheet = Path.Combine(Path.GetDirectoryName(file)!, album.Id, $"{page.Id}.svg");
                if (!File.Exists(sheet)) throw new ContentMistake(file, 1, $"There is no sheet for the page \"{page.Id}\".");
                using var picture = AtlasBaker.DrawBitmap(sheet);
                (page.CategoryNameLocalization, page.Cards) = (NamesOf(page.Id), ReadCards(sheet));
                if (page.Cards.Find(card => cards.Exists(known => known.Name == card.Id)) is { } twin)
                    throw new ContentMistake(sheet, 1, $"Another page has a card \"{twin.Id}\".");
                cards.AddRange(page.Cards.Select((card, index) => (card.Id, Cut(picture, index, sheet))));
                covers.Add((page.Id, Cut(picture, 0, sheet)));
                // A full page is kept whole.
                sheets.Add(Served.File($"Zarnock/Image/album-{page.Id}.png", AtlasBaker.DrawPng(sheet)));
            }
            atlases.AddRange((album.CardsAtlasId, "atlas", AtlasBaker.Pack(cards)), (album.CategoriesAtlasId, "atlas", AtlasBaker.Pack(covers)));
        }
        return RemoteCatalog.Bake(CatalogId, [.. atlases]).Concat(sheets).Append(EventBaker.Remote("album_remote_data", albums.Settings));

        List<LocalizedText> NamesOf(string id) => albums.Names.TryGetValue(id, out var names)
            ? [.. names.Select(name => new LocalizedText { Language = name.Key, Text = name.Value })]
            : throw new ContentMistake(file, 1, $"\"{id}\" has no name.");
    }

    static List<AlbumCardInfo> ReadCards(string sheet) => [.. XDocument.Load(sheet).Root!.Elements().Where(part => part.Name.LocalName == "g").Select(card =>
        card.Attribute("id") is { } id && int.TryParse(card.Attribute("data-stars")?.Value, out var stars) && stars is > 0 and <= AlbumModuleConstants.SpecialCardStarsCount
            ? new AlbumCardInfo { Id = id.Value, StarsCount = stars }
            : throw new ContentMistake(sheet, 1, $"A card needs an id, and data-stars from 1 to {AlbumModuleConstants.SpecialCardStarsCount}."))];

    static SKBitmap Cut(SKBitmap picture, int index, string sheet)
    {
        var (size, (row, column)) = (picture.Width / CardsInRow, Math.DivRem(index, CardsInRow));
        using var part = new SKBitmap();
        return picture.ExtractSubset(part, SKRectI.Create(column * size, row * size, size, size))
            ? part.Copy()
            : throw new ContentMistake(sheet, 1, "It has more cards than places.");
    }
}
