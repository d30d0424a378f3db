/*
 * Covers the helpers that other code leans on: number and text formats, packed text, archives,
 * file trees, pictures, version backups and the log. The file tests work on real files in a
 * TestFolder of their own, many with input that is broken, too large or linked to itself. The last
 * two tests start a whole game, since backups and the log history come from its start and its
 * container.
 */
using System.IO.Compression;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Testing;

namespace Zarnock.Game.Tests.App;

public sealed class UtilityTests
{
    /// <summary>
    /// From a thousand on the digits are cut and not rounded, so 1999 stays 1.99 k and 12,345,678
    /// gives 12.34 m. Zeros at the end are dropped, as in 1 k. A negative amount is not shortened.
    /// </summary>
    [Theory]
    [InlineData(0, "0")]
    [InlineData(999.6, "1000")]
    [InlineData(999.9999, ".99 k")]
    [InlineData(1000, "1 k")]
    [InlineData(1150, "1.15 k")]
    [InlineData(1999, "1.99 k")]
    [InlineData(12_345_678, "12.34 m")]
    [InlineData(int.MaxValue, "2.14 bil")]
    [InlineData(1e30, "1 qui")]
    [InlineData(-5000, "-5000")]
    public void Money_is_cut_to_a_few_letters(double amount, string expected) => Assert.Equal(expected, GameStrings.GetMoneyShortVariant(amount));

    [Fact]
    public void Texts_and_lists_are_changed_as_asked()
    {
        // Unlike the money above, this format rounds to two digits. The unit is chosen before the
        // rounding, so 999,999 becomes 1000.00K and not 1.00M, and 2.345678 million becomes 2.35M.
        Assert.Equal(("999", "1.50K", "1000.00K", "2.35M"), (999L.ToFormatedValue(), 1500L.ToFormatedValue(), 999_999L.ToFormatedValue(), 2_345_678L.ToFormatedValue()));
        // A run of capitals stays together up to the one that begins the next word: UI and Screen,
        // not u-i-screen.
        Assert.Equal(("main-menu-panel", "ui-screen"), ("MainMenuPanel".PascalToKebabCase(), "UIScreen".PascalToKebabCase()));
        // The second number is no length: only the characters at 1 and 2, "bc", give way, and the
        // "d" at 3 stays.
        Assert.Equal("aXYdef", "abcdef".ReplaceSubstr(1, 3, "XY"));

        // Level numbers of players out there depend on this order.
        Assert.Equal("1 0 5 3 6 4 7 2", string.Join(" ", Enumerable.Range(0, 8).Shuffle(seed: 12)));
    }

    [Theory]
    [InlineData("")]
    [InlineData("Ein Möwenschrei")]
    public void A_packed_text_is_known_by_its_beginning(string text)
    {
        // An empty text is packed and recognised like any other, so a caller can ask first and
        // unpack only what is packed.
        var packed = text.CompressToBase64();
        Assert.Equal((true, false, text), (packed.IsCompressedToBase64(), text.IsCompressedToBase64(), packed.DecompressFromBase64()));
    }

    [Fact]
    public void A_packed_text_that_was_cut_off_is_no_shorter_text()
    {
        var packed = string.Join('\n', Enumerable.Range(0, 99)).CompressToBase64();
        // Base64 writes 3 bytes as 4 characters, so a cut at a multiple of 4 is still valid
        // Base64. The error therefore has to come from the packed content, which must not yield
        // the part that was read so far.
        for (var length = 0; length < packed.Length; length += 4) Assert.Throws<InvalidDataException>(() => packed[..length].DecompressFromBase64());
    }

    [Fact]
    public void An_archive_reaches_nothing_outside_of_its_folder()
    {
        using var folder = new TestFolder(asRoot: false);
        using (var archive = ZipFile.Open(folder["a.zip"], ZipArchiveMode.Create))
            foreach (var name in (string[])["b/x.txt", "../out.txt", "y"])
                using (var writer = new StreamWriter(archive.CreateEntry(name).Open())) writer.Write(name);

        // The second round finds the files of the first in place and must get along with them. The
        // entry that climbs out with ".." is left out without an exception, and the others are
        // still unpacked.
        for (var i = 0; i < 2; i++) PellorPackerUtils.ExtractZipToFolder(folder["a.zip"], folder["in"]);
        Assert.False(File.Exists(folder["out.txt"]));

        // It has no end.
        Directory.CreateSymbolicLink(folder["in/b/all"], folder["in"]);
        // The tree is taken while the link stands in b, yet "all" is missing from the text below:
        // links are neither followed nor listed.
        var tree = PellorFileSystemUtils.GetFileTree(folder["in"]);
        // There is no y in b itself, only one that can be reached through the link. That it
        // survives shows in the entries of the archive made at the end.
        PellorFileSystemUtils.DeleteSpecificItems(folder["in/b"], ["y"]);
        Directory.Delete(folder["in/b/all"]);
        Assert.Equal("in b x.txt y", PellorFileSystemUtils.ToString(tree, FileTreeStringStyle.Short).ReplaceLineEndings(" ").Trim());
        // The first line, for the root, may be any name, and blank lines and both kinds of line
        // ends are accepted. Below the root a missing y or a z.txt in place of x.txt makes the
        // check fail.
        Assert.True(PellorFileSystemUtils.CheckStructureFileNode(tree, "any\n\nb\r\nx.txt\ny"));
        Assert.False(PellorFileSystemUtils.CheckStructureFileNode(tree, "in\nb\nx.txt"));
        Assert.False(PellorFileSystemUtils.CheckStructureFileNode(tree, "in\nb\nz.txt\ny"));

        PellorPackerUtils.CreateZip(folder["in"], folder["packed"], "again");
        using var packed = ZipFile.OpenRead(folder["packed/again.zip"]);
        // Entry names begin below the packed folder, without "in/". They are sorted here because
        // their order in the archive is not part of the promise.
        Assert.Equal(["b/x.txt", "y"], packed.Entries.Select(entry => entry.FullName).Order());
    }

    /// <summary>Names of entries, one a line. They are fetched again, and not tried at each start.</summary>
    [Theory]
    [InlineData("a\0b")]
    [InlineData("a\na/b")]
    [InlineData("long")]
    public void An_archive_that_cannot_be_unpacked_is_gone_afterwards(string names)
    {
        using var folder = new TestFolder(asRoot: false);
        // The three cases fail in different ways: a null character is not allowed in a path, "a"
        // would have to be both a file and a folder, and 300 letters are more than common file
        // systems take for a name.
        using (var archive = ZipFile.Open(folder["a.zip"], ZipArchiveMode.Create))
            foreach (var name in names.Split('\n')) archive.CreateEntry(name == "long" ? new('x', 300) : name).Open().Dispose();
        var error = Record.Exception(() => PellorPackerUtils.ExtractFetchedZip(folder["a.zip"], folder["in"]));
        Assert.True(error is InvalidDataException or IOException, $"{error}");
        Assert.False(File.Exists(folder["a.zip"]));
    }

    [Fact]
    public void What_says_that_it_is_huge_is_not_taken()
    {
        using var folder = new TestFolder(asRoot: false);
        // Spaces pack extremely well, so the packed text is small and the limit has to act on what
        // comes out of it.
        Assert.Throws<InvalidDataException>(() => new string(' ', 60_000_000).CompressToBase64().DecompressFromBase64());
        // Here the 60,000,000 bytes are spread over two entries of 30,000,000 each.
        using (var archive = ZipFile.Open(folder["a.zip"], ZipArchiveMode.Create))
            for (var i = 0; i < 2; i++)
                using (var entry = archive.CreateEntry($"{i}").Open()) entry.Write(new byte[30_000_000]);
        Assert.Throws<InvalidDataException>(() => PellorPackerUtils.ExtractZipToFolder(folder["a.zip"], folder["in"]));

        // A photograph of 23 bytes, 16,000 pixels wide and high.
        File.WriteAllBytes(folder["a.jpg"], Convert.FromHexString("FFD8" + "FFC00011083E803E8003012200021101031101" + "FFD9"));
        // The message has to name the measured size, which tells this refusal from one for a
        // damaged picture.
        Assert.Contains("16000", Assert.Throws<InvalidDataException>(() => new SpriteCreator().CreateSprite(folder["a.jpg"])).Message);
    }

    [Fact]
    public void Each_version_of_the_game_finds_the_saves_of_the_one_before_put_aside()
    {
        using var folder = new TestFolder();
        // The first run leaves a save, and the second start finds it. After both, the folder of
        // the version holds a single snapshot.
        for (var start = 0; start < 2; start++)
        {
            using var game = new StartedGame(folder);
            game.Until(() => game.IsLoaded);
            game.Container.Resolve<User>().Save();
            game.Host.Quit();
            game.Host.Run();
        }
        var version = folder[$"BackupVersion/{Engine.Platform.Device.Current.AppVersion}"];
        var snapshot = Assert.Single(Directory.GetFileSystemEntries(version));
        Assert.Contains(Game.Save.SaveUtils.GetSaveSnapshotFromString(File.ReadAllText(snapshot)).SaveStorageDataList, record => record.Key == "Zarnock.User");
        // Without its folder the version counts as not yet backed up, so the next start copies
        // again. The link then points back at the whole folder, and a copy that followed it would
        // not end.
        Directory.Delete(version, recursive: true);
        Directory.CreateSymbolicLink(folder["MemPack/everything"], folder.Path);
        using (var game = new StartedGame(folder)) game.Until(() => game.IsLoaded);
        Assert.Contains("save.sav", Directory.GetFiles(version).Select(Path.GetFileName));
        Assert.Empty(Directory.GetDirectories(Path.Combine(version, "MemPack")));
    }

    [Fact]
    public void The_log_of_the_run_can_be_read_while_it_is_written()
    {
        using var game = new StartedGame();
        game.Until(() => game.IsLoaded);
        MetaLogger.Get(LogCategories.Iap).LogWarning("sold out");
        MetaLogger.Get(LogCategories.Iap).LogDebug("hidden");
        // The level is set for the category and acts from the next call on; the warning that was
        // logged before stays in the history.
        MetaLogger.GetLogCategorySettings(LogCategories.Iap).MinLevel = LogLevel.Error;
        MetaLogger.Get(LogCategories.Iap).LogWarning("hidden too");
        var lines = game.Container.Resolve<ILogHistory>().GetLogLines();
        Assert.Contains(lines, line => line.EndsWith("] Warning: [IAP] sold out"));
        Assert.DoesNotContain(lines, line => line.Contains("hidden"));
    }
}
