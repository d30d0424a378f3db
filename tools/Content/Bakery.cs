using System.Collections.Concurrent;
using System.Text;
using System.Text.Json;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Platform;

namespace Zarnock.Tools.Content;

/// <summary>Bakes a folder of sources into a pack, and remembers from what, so that the next time only changes cost.</summary>
sealed class Bakery(string source, string pack, string[] fontFolders)
{
    sealed record Batch(string Fingerprint, AssetEntry[] Entries);

    readonly Baker[] m_bakers = [.. Baker.All, new FontBaker(fontFolders)];

    /// <summary>Beside the pack, not in it: the game has no use for it.</summary>
    readonly string m_memory = pack.TrimEnd('/', '\\') + ".baked.json";
    readonly ConcurrentBag<string> m_mistakes = [];

    /// <summary>False after telling of mistakes.</summary>
    public bool Run()
    {
        Directory.CreateDirectory(pack);
        var known = Remember();
        var baked = new ConcurrentDictionary<string, Batch>();
        var files = m_bakers.ToDictionary(baker => baker, baker => baker.Find(source));
        var jobs = m_bakers.SelectMany(baker => Guard(() => baker.Plan(files[baker]).ToArray()) ?? []);
        Parallel.ForEach(jobs, job => Guard(() => baked[job.Name] = Bake(job, known)));

        var entries = baked.OrderBy(batch => batch.Key, StringComparer.Ordinal).SelectMany(batch => batch.Value.Entries).ToArray();
        foreach (var twin in entries.CountBy(entry => (entry.Kind, entry.Address)).Where(twin => twin.Value > 1))
            m_mistakes.Add($"{source}: error CONTENT: {twin.Value} assets of the kind \"{twin.Key.Kind}\" are called \"{twin.Key.Address}\".");
        WriteIfChanged(Path.Combine(pack, AssetSource.CatalogFile), AssetSource.WriteCatalog(entries));
        RemoveLeftovers(entries);

        Folders.Content = pack;
        AssetCatalog.OpenPack();
        Halvane.GlyphoraStart.ReadFromContent();
        foreach (var baker in m_bakers) Guard(() => baker.Check(files[baker]));

        foreach (var mistake in m_mistakes.Order()) Console.Error.WriteLine(mistake);
        // After a mistake only what was known before is known to be good: all else in the pack may come from the mistake.
        var good = m_mistakes.IsEmpty ? baked : baked.Where(batch => ReferenceEquals(batch.Value, known.GetValueOrDefault(batch.Key)));
        File.WriteAllBytes(m_memory, JsonSerializer.SerializeToUtf8Bytes(good.ToDictionary()));
        return m_mistakes.IsEmpty;
    }

    Batch Bake(Job job, Dictionary<string, Batch> known)
    {
        var fingerprint = Fingerprint(job);
        if (known.GetValueOrDefault(job.Name) is { } before && before.Fingerprint == fingerprint
            && before.Entries.All(entry => File.Exists(Path.Combine(pack, entry.File)))) return before;

        var assets = Make(job);
        var sizes = new Dictionary<string, long>();
        foreach (var asset in assets)
        {
            if (asset.Content is null) continue;
            sizes[asset.Entry.File] = asset.Content.Length;
            WriteIfChanged(Path.Combine(pack, asset.Entry.File), asset.Content);
        }
        return new(fingerprint, [.. assets.Select(asset => Complete(asset.Entry, sizes[asset.Entry.File]))]);
    }

    static Baked[] Make(Job job)
    {
        try
        {
            return [.. job.Make()];
        }
        catch (Exception e) when (e is not ContentMistake)
        {
            // Whatever a library makes of a strange file, it is the file that somebody must look at.
            throw new ContentMistake(job.Sources[0], 1, e.Message);
        }
    }

    static AssetEntry Complete(AssetEntry entry, long size) => new()
    {
        Address = entry.Address, Kind = entry.Kind, File = entry.File, Atlas = entry.Atlas, Labels = entry.Labels, Size = size,
        Id = Sha256.HexOf($"{entry.Kind}/{entry.Address}")[..32],
    };

    /// <summary>What the bakers know of the game's languages. A new one lacks something in files that nobody has changed.</summary>
    static readonly byte[] s_languages = Encoding.UTF8.GetBytes(string.Join(' ', Language.All.Select(language => $"{language.Name} {language.Alphabet} {language.Forms}")));

    /// <summary>Tells the sources, the tool that bakes them, the classes that it writes and the languages from what they were before.</summary>
    static string Fingerprint(Job job)
    {
        var sum = new Sha256();
        sum.Append(typeof(Bakery).Module.ModuleVersionId.ToByteArray());
        sum.Append([SpriteAtlasFile.Version]);
        sum.Append(WrittenShapes.Hash);
        sum.Append(s_languages);
        foreach (var file in job.Sources)
        {
            sum.Append(Encoding.UTF8.GetBytes(Path.GetFileName(file)));
            sum.Append(Sha256.Of(File.ReadAllBytes(file)));
        }
        return Convert.ToHexStringLower(sum.Finish());
    }

    Dictionary<string, Batch> Remember()
    {
        try
        {
            return JsonSerializer.Deserialize<Dictionary<string, Batch>>(File.ReadAllBytes(m_memory)) ?? [];
        }
        catch (Exception e) when (e is IOException or JsonException)
        {
            return [];
        }
    }

    void RemoveLeftovers(AssetEntry[] entries)
    {
        var wanted = entries.Select(entry => Path.GetFullPath(Path.Combine(pack, entry.File))).ToHashSet();
        wanted.Add(Path.GetFullPath(Path.Combine(pack, AssetSource.CatalogFile)));
        foreach (var file in Directory.EnumerateFiles(pack, "*", SearchOption.AllDirectories))
            if (!wanted.Contains(Path.GetFullPath(file))) File.Delete(file);
        foreach (var folder in Directory.EnumerateDirectories(pack, "*", SearchOption.AllDirectories).OrderDescending(StringComparer.Ordinal).ToArray())
            if (!Directory.EnumerateFileSystemEntries(folder).Any()) Directory.Delete(folder);
    }

    /// <summary>Replaces the file instead of changing it: copies beside programs may share its place on the disk.</summary>
    static void WriteIfChanged(string path, byte[] content)
    {
        if (File.Exists(path) && File.ReadAllBytes(path).AsSpan().SequenceEqual(content)) return;
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.Delete(path);
        File.WriteAllBytes(path, content);
    }

    void Guard(Action action) => Guard(() =>
    {
        action();
        return true;
    });

    T? Guard<T>(Func<T> action)
    {
        try
        {
            return action();
        }
        catch (ContentMistake mistake)
        {
            m_mistakes.Add(mistake.ToString());
            return default;
        }
    }
}
