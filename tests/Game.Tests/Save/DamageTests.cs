/*
 * Spoils save files and checks what a game still loads from them. Most tests go the same way: one
 * SavingGame saves and is disposed, the files in m_folder are changed, and a second SavingGame
 * loads; the Step of its records tells which save each came from. One test works on BinaryRecords
 * in memory instead, without files.
 */
using System.Buffers;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Save;
using Zarnock.Saver;
using Zarnock.Testing;

namespace Zarnock.Game.Tests.Save;

/// <summary>What else can happen to saves, besides the end of the program.</summary>
public sealed class DamageTests : IDisposable
{
    readonly TestFolder m_folder = new();

    public void Dispose() => m_folder.Dispose();

    [Fact]
    public void A_lost_or_damaged_file_costs_at_most_the_last_save()
    {
        // Three saves, so that each record has an older one to go back to when its newest file is
        // hit.
        using (var game = new SavingGame())
            for (var step = 1; step <= 3; step++) game.Host.Run(() => game.Save(step));
        var saves = Directory.GetFiles(m_folder.Path, "*", SearchOption.AllDirectories).ToDictionary(path => path, File.ReadAllBytes);
        Assert.Contains(saves.Keys, path => path.EndsWith("Saver.Binary.mempak"));

        var random = new Random(5);
        foreach (var (path, content) in saves)
        {
            Try(path, "removed", null);
            Try(path, "emptied", []);
            Try(path, "zeros", new byte[content.Length]);
            for (var i = 0; i < 5; i++) Try(path, "cut off", content[..random.Next(content.Length)]);
            for (var i = 0; i < 10; i++)
            {
                var changed = (byte[])content.Clone();
                changed[random.Next(changed.Length)] ^= (byte)(1 << random.Next(8));
                Try(path, "changed", changed);
            }
        }

        void Try(string path, string damage, byte[]? content)
        {
            // The game of the try before has saved here, so everything goes and is written anew
            // from the bytes kept in saves.
            Directory.Delete(m_folder.Path, recursive: true);
            foreach (var save in saves)
            {
                Directory.CreateDirectory(Path.GetDirectoryName(save.Key)!);
                File.WriteAllBytes(save.Key, save.Value);
            }
            if (content is null) File.Delete(path);
            else File.WriteAllBytes(path, content);

            var what = $"{Path.GetFileName(path)} {damage}";
            using (var game = new SavingGame())
            {
                // Only the record whose newest file is hit goes back, by one save.
                string[] files = ["save.sav", "apart.sav", "MemPack/Saver.Binary.mempak"];
                // Pairs each record with its newest file by order. With save.sav hit, the first
                // may be at step 2 or 3 and the other two must be at 3; with a file hit that is
                // not in the list, all three must be.
                var kept = game.Records.Zip(files, (record, file) => m_folder[file] == path ? record is { IsWhole: true, Step: >= 2 } : record is { IsWhole: true, Step: 3 });
                Assert.True(game.IsLoaded && kept.All(isKept => isKept), $"{what}: {string.Join(", ", game.Records.Select(r => r?.Step))}");
                // A game that has loaded from damaged files must also be able to save: the next
                // one has to find step 4 in all records.
                game.Host.Run(() => game.Save(4));
            }
            using (var game = new SavingGame()) Assert.True(game.Records.All(r => r.Step == 4), $"{what}, saved again");
        }
    }

    [Fact]
    public void Every_flipped_bit_of_a_record_is_noticed_and_files_of_older_versions_are_read()
    {
        // Its numbers look like the length of a text that never ends.
        var card = new Card { Number = int.MinValue, Name = "", Marks = [0, 128, 0, int.MinValue, 0] };
        var file = new ArrayBufferWriter<byte>();
        BinaryRecords.WriteFile(file, card);
        var sound = file.WrittenSpan.ToArray();
        Assert.Equal(card.Marks, BinaryRecords.ReadFile<Card>(sound).Marks);
        for (var bit = 0; bit < sound.Length * 8; bit++)
        {
            var damaged = (byte[])sound.Clone();
            // Bit 13, for example, is bit 5 of byte 1, changed by the mask 32.
            damaged[bit / 8] ^= (byte)(1 << bit % 8);
            Assert.Throws<InvalidDataException>(() => BinaryRecords.ReadFile<Card>(damaged));
        }

        // Write gives the form that older files have, and ReadFile must take it as well.
        var old = BinaryRecords.Write(card);
        Assert.Equal(card.Marks, BinaryRecords.ReadFile<Card>(old).Marks);
        // The reader would go through all memory for this name, and the program would end.
        var nameEnd = old.AsSpan().IndexOf(BitConverter.GetBytes(int.MinValue)) + 2 * sizeof(int);
        // nameEnd lies behind the four bytes of Number and the four of the name's length. Setting
        // the top bit of the last of these makes the length negative.
        old[nameEnd - 1] = 0x80;
        Assert.Throws<InvalidDataException>(() => BinaryRecords.ReadFile<Card>(old));
        Assert.Throws<InvalidDataException>(() => BinaryRecords.ReadFile<Card>(old.AsSpan(0, nameEnd)));
        // By such a length it would go back before the beginning.
        Assert.Throws<InvalidDataException>(() => BinaryRecords.ReadFile<Card>([0x81, 0x82, 0xEE, 0xBC, 0xC5, 0xFF, .. BinaryRecords.Write(card)]));
    }

    [Fact]
    public void A_list_of_saves_with_names_that_no_file_has_costs_nothing()
    {
        using (var game = new SavingGame()) game.Host.Run(() => game.Save(5));
        File.WriteAllText(m_folder["save_files.sav"], """["gone","\u0000","../save",null,"save"]""");
        using (var game = new SavingGame()) Assert.All(game.Records, record => Assert.Equal(5, record.Step));
    }

    [Fact]
    public void Files_that_are_none_of_the_games_are_passed_over_and_a_save_that_the_list_lacks_is_found()
    {
        using (var game = new SavingGame()) game.Host.Run(() => game.Save(5));
        File.WriteAllText(m_folder["save_files.sav"], "[]");
        File.CreateSymbolicLink(m_folder["link.sav"], m_folder["gone"]);
        File.WriteAllText(m_folder["empty.sav"], "");
        // Nobody ever writes to it: who opened it would wait for ever.
        if (!OperatingSystem.IsWindows()) System.Diagnostics.Process.Start("mkfifo", m_folder["pipe.sav"]).WaitForExit();
        using (var game = new SavingGame()) Assert.All(game.Records, record => Assert.Equal(5, record.Step));
    }

    [Fact]
    public void Links_to_what_is_gone_keep_no_game_from_starting()
    {
        using (var game = new SavingGame()) game.Host.Run(() => game.Save(5));
        // Both files of one record go, so it has nothing to go back to and starts at step 0, while
        // the other two keep 5.
        foreach (var name in (string[])["apart.sav", "apart_backup.sav"]) File.Delete(m_folder[name]);
        File.CreateSymbolicLink(m_folder["apart.sav"], m_folder["gone/apart.sav"]);
        using (var game = new SavingGame()) Assert.Equal([5, 0, 5], game.Records.Select(record => record.Step));
        File.CreateSymbolicLink(SavesLock.FilePath, m_folder["gone/lock"]);
        Assert.True(SavesLock.TryTake(out _));
    }

    [Fact]
    public void A_full_disk_keeps_the_old_save_and_what_is_new_waits_for_space()
    {
        using (var game = new SavingGame())
        {
            game.Host.Run(() => game.Save(5));
            FillDisk();
            game.Save(6).Forget();
            for (var i = 0; i < 5; i++) game.Host.Step();
            game.Host.Quit();
            game.Host.Run();
        }
        FreeDisk();
        using (var game = new SavingGame())
        {
            Assert.All(game.Records, record => Assert.Equal(5, record.Step));
            FillDisk();
            game.Save(6).Forget();
            for (var i = 0; i < 5; i++) game.Host.Step();
            FreeDisk();
            // Nothing calls Save again: within these 40 seconds the game has to repeat the failed
            // save by itself.
            for (var second = 0; second < 40; second++) game.Host.Step(1);
        }
        using (var game = new SavingGame()) Assert.All(game.Records, record => Assert.Equal(6, record.Step));
    }

    /// <summary>
    /// Must be the names that the saver writes to before it replaces a file, one for each record,
    /// or FillDisk would stop nothing.
    /// </summary>
    string[] TemporaryFiles => [m_folder["save_temp.sav"], m_folder["apart_temp.sav"], m_folder["MemPack/Saver.Binary.mempak.temp"]];

    void FillDisk()
    {
        // Writing to /dev/full fails as on a disk without space. The link can only be made while
        // no file has that name, so FreeDisk must come before the next FillDisk.
        foreach (var file in TemporaryFiles) File.CreateSymbolicLink(file, "/dev/full");
    }

    void FreeDisk()
    {
        foreach (var file in TemporaryFiles) File.Delete(file);
    }
}
