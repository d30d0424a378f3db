using Zarnock.Engine.Assets;

namespace Zarnock.Tools.Content;

/// <summary>One piece of baking: which files it reads and what it makes of them. It is done again only when these files change.</summary>
/// <param name="Name">Unique; what it makes lies under this name in the pack.</param>
sealed record Job(string Name, IReadOnlyList<string> Sources, Func<IEnumerable<Baked>> Make);

/// <summary>An asset with the content of its file. Several assets may share a file.</summary>
sealed record Baked(AssetEntry Entry, byte[]? Content);
