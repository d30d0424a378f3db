/*
 * Checks that what the game saves outlasts crashes, full disks and damaged or locked files. The
 * tests go from SafeFile, which keeps a temporary file and a backup beside the real one, through
 * Preferences to FileWriter, which decides in which frame something is written. A restart is
 * played by opening a new GameHost on the same TestFolder, and time passes by the seconds given to
 * Step. Some tests link the temporary file to /dev/full, where writing fails as on a full disk.
 */
using System.Buffers;
using System.Text;
using Zarnock.Testing;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Loop;

namespace Zarnock.Engine.Tests.Assets;

public sealed class FileTests
{
    [Fact]
    public void A_save_survives_an_end_between_any_two_steps()
    {
        using var folder = new TestFolder();
        var path = folder["saves/game.sav"];
        // Throws for an empty file, which tells Read that the content is damaged and makes it turn
        // to the backup. Null means that neither could be read.
        string? Saved() => SafeFile.Read(path, bytes => bytes.Length > 0 ? Encoding.UTF8.GetString(bytes) : throw new FormatException("empty"));

        Assert.Null(Saved());
        SafeFile.Write(path, "one"u8);
        SafeFile.Write(path, "two"u8);
        Assert.Equal("two", Saved());

        // Ended while the next save was being written.
        File.WriteAllText(path + SafeFile.TemporarySuffix, "thr");
        // A temporary file is no save yet, however much of it was written.
        Assert.Equal("two", Saved());

        // Ended after the old save had been set aside.
        File.Move(path, path + SafeFile.BackupSuffix, overwrite: true);
        // The real file is missing now, so the answer comes from the backup, where "two" has
        // replaced "one".
        Assert.Equal("two", Saved());

        // Somebody else damaged the file.
        SafeFile.Write(path, "three"u8);
        // This second save moves "three" to the backup, which is what remains when "four" is
        // emptied.
        SafeFile.Write(path, "four"u8);
        File.WriteAllText(path, "");
        Assert.Equal("three", Saved());

        // The damaged file must not have taken the backup's place when this save was cut off.
        File.WriteAllText(path, "");
        Assert.Equal("three", Saved());
        // Writing over the empty file must leave "three" in the backup. Deleting "five" then
        // brings it to light.
        SafeFile.Write(path, "five"u8);
        File.Delete(path);
        Assert.Equal("three", Saved());

        SafeFile.Delete(path);
        // The backup has to go too, or the deleted save would come back.
        Assert.Null(Saved());

        // Somebody has put folders there.
        foreach (var place in new[] { path, path + SafeFile.BackupSuffix })
        {
            File.Delete(place);
            Directory.CreateDirectory(place);
        }
        // Both saves must clear a folder out of their way: "six" takes the place of the first, and
        // moves to the backup when "seven" is written.
        SafeFile.Write(path, "six"u8);
        SafeFile.Write(path, "seven"u8);
        File.Delete(path);
        Assert.Equal("six", Saved());
    }

    [Fact]
    public void Preferences_last_from_one_start_to_the_next()
    {
        using var folder = new TestFolder();
        using (var host = new GameHost())
        {
            Preferences.SetInt("level", 7);
            Preferences.SetFloat("volume", 1);
            // The value is refused when it is set, long before the file is written.
            Assert.Throws<ArgumentOutOfRangeException>("value", () => Preferences.SetFloat("speed", float.NaN));
            Preferences.SetString("language", "Deutsch");
            Preferences.SetInt("gone", 1);
            Preferences.Delete("gone");
            host.Step();
            host.Step();
            // No frame and no Flush follows, and disposing the host does not save, so the next
            // start must still find 7. This stands for a game that is killed.
            Preferences.SetInt("level", 8);
        }
        using (new GameHost())
        {
            Assert.Equal((7, 1f, "Deutsch"), (Preferences.GetInt("level"), Preferences.GetFloat("volume"), Preferences.GetString("language")));
            // A deleted key and a key that holds another type both give the default.
            Assert.Equal((3, "none"), (Preferences.GetInt("gone", 3), Preferences.GetString("level", "none")));
            Preferences.SetInt("level", 9);
            // Writes at once, without a frame, so 9 is there at the next start.
            Preferences.Flush();
        }
        using (new GameHost()) Assert.Equal(9, Preferences.GetInt("level"));
    }

    [Fact]
    public void A_preference_waits_until_the_disk_takes_it()
    {
        using var folder = new TestFolder();
        var temporary = folder["preferences.json"] + SafeFile.TemporarySuffix;
        using (var host = new GameHost())
        {
            Preferences.SetInt("music", 1);
            for (var i = 0; i < 3; i++) host.Step();
            // Saves go through the temporary file first, so they fail from here on while the real
            // file keeps its old content.
            File.CreateSymbolicLink(temporary, "/dev/full");
            Preferences.SetInt("music", 0);
            for (var i = 0; i < 3; i++) host.Step();
            File.Delete(temporary);
            // Nobody sets anything any more.
            for (var i = 0; i < 3; i++) host.Step(5);
        }
        using (var host = new GameHost())
        {
            // The default 2 differs from both values that were set, so a lost entry can not pass
            // for a saved one.
            Assert.Equal(0, Preferences.GetInt("music", 2));
            File.CreateSymbolicLink(temporary, "/dev/full");
            Preferences.SetInt("music", 3);
            for (var i = 0; i < 3; i++) host.Step();
            // The end is asked for while the disk is still full. The value must stay waiting until
            // Run, which finds the disk free again, brings it to the file.
            host.Quit();
            host.Step();
            File.Delete(temporary);
            host.Run();
            // The scene is taken apart after the last frame.
            Preferences.SetInt("late", 1);
        }
        using (new GameHost()) Assert.Equal((3, 1), (Preferences.GetInt("music"), Preferences.GetInt("late")));
    }

    [Fact]
    public void A_game_that_ends_in_the_midst_of_a_frame_has_saved_by_then()
    {
        using var folder = new TestFolder();
        var host = new GameHost();
        // Runs while the game is already ending, so the last save must come after the Quitting
        // handlers.
        host.Quitting.Add(() => Preferences.SetInt("quit", 1));
        host.Post(() =>
        {
            Preferences.SetInt("level", 7);
            host.QuitAtOnce();
        });
        host.Step();
        // The first host got no further frame and was not disposed, so both values must have been
        // written within that one step.
        using (new GameHost()) Assert.Equal((7, 1), (Preferences.GetInt("level"), Preferences.GetInt("quit")));
    }

    [Fact]
    public void A_full_disk_holds_the_end_up_for_a_moment_and_is_told()
    {
        using var folder = new TestFolder();
        using var host = new GameHost();
        File.CreateSymbolicLink(folder["preferences.json"] + SafeFile.TemporarySuffix, "/dev/full");
        // Sets a new value in each tick, so there is something unsaved up to the end.
        host.Loop.Ticks.Add(() => Preferences.SetInt("seconds", (int)host.Time.RealNow));
        host.Step(1);
        host.Quit();
        var start = host.Time.RealNow;
        // False tells that the end came with something unsaved. The wait for the disk may take two
        // seconds at most, so a full disk can not keep the game from closing.
        Assert.False(host.Run());
        Assert.InRange(host.Time.RealNow - start, 0, 2);
    }

    /// <summary>
    /// Content that notes in Written which Value was current when the writer last asked for it. It
    /// hands over no bytes, as these tests look at the moment of writing and not at the file.
    /// </summary>
    sealed class Count : FileWriter.IContent
    {
        public int Value, Written;

        public Task? Serialize(ArrayBufferWriter<byte> bytes)
        {
            Written = Value;
            return null;
        }

        public void Store(ReadOnlySpan<byte> bytes) { }
        public void OnFailed(Exception error, bool isFirst) { }
    }

    [Fact]
    public void A_file_that_comes_first_is_on_the_disk_before_the_next_is_begun()
    {
        using var host = new GameHost();
        Count progress = new() { Value = 1 }, letters = new() { Value = 1 };
        var first = new FileWriter(progress);
        var second = new FileWriter(letters) { First = first };
        // The later file is requested first on purpose: the order must come from First and not
        // from the requests. After one step progress is written and letters is still waiting.
        second.Request();
        first.Request();
        host.Step();
        Assert.Equal((1, 0), (progress.Written, letters.Written));
        host.Run(() => second.Done);
        Assert.Equal(1, letters.Written);
    }

    [Fact]
    public void A_count_that_grows_every_second_is_written_once_a_minute_and_whenever_it_matters()
    {
        using var host = new GameHost();
        var count = new Count();
        var writer = new FileWriter(count);
        // Each round is one second: the value grows by one, a save is asked for without hurry, and
        // a frame runs. Value therefore equals the seconds counted so far.
        void Count(int seconds)
        {
            for (var i = 0; i < seconds; i++)
            {
                count.Value++;
                writer.RequestLater();
                host.Step(1);
            }
        }

        Count(50);
        Assert.Equal(0, count.Written);
        // At 65 seconds the one save of the first minute has happened, near second 60, and what
        // came after is still waiting.
        Count(15);
        Assert.InRange(count.Written, 60, 62);

        writer.Request();
        host.Step();
        Assert.Equal(65, count.Written);
        Count(5);
        // Asking for Done is enough to make a waiting save urgent, so the next step writes 70 long
        // before the minute is over.
        _ = writer.Done;
        host.Step();
        Assert.Equal(70, count.Written);
        // Nothing waits at this moment, so the task is complete and stays so, whatever is
        // requested later.
        var saving = writer.Done;
        Count(5);
        Assert.True(saving.IsCompletedSuccessfully);
        // A pause is a moment that matters, since a paused game may not come back; so is the end
        // below.
        host.SetPaused(true);
        host.Step();
        Assert.Equal(75, count.Written);
        Count(5);
        host.Quit();
        host.Run();
        Assert.Equal(80, count.Written);
    }

    [Fact]
    public void Preferences_that_can_not_be_opened_at_the_start_are_not_written_over()
    {
        using var folder = new TestFolder();
        File.WriteAllText(folder["preferences.json"], """{"gone":1,"language":"Deutsch","music":0}""");
        using (var host = new GameHost())
        {
            // Locks the file after the host was made but before the first value is read, so that
            // this reading fails.
            using (File.Open(folder["preferences.json"], FileMode.Open, FileAccess.Read, FileShare.None))
            {
                // The file says 0, but it can not be read yet, so the default is given. The two
                // changes below have to be remembered and not written as if the file were empty.
                Assert.Equal(1, Preferences.GetInt("music", 1));
                Preferences.SetInt("sound", 0);
                Preferences.Delete("gone");
                for (var i = 0; i < 3; i++) host.Step();
            }
            host.Step();
            // One frame after the lock is gone the real content is there. The longer step then
            // gives the waiting changes time to be written.
            Assert.Equal(0, Preferences.GetInt("music", 1));
            host.Step(5);
            host.Step();
        }
        // Old and new are joined: music and language come from the file, sound was added and gone
        // stays deleted.
        using (new GameHost())
            Assert.Equal((0, 0, "Deutsch", 2), (Preferences.GetInt("music", 1), Preferences.GetInt("sound", 1), Preferences.GetString("language"), Preferences.GetInt("gone", 2)));
    }

    [Fact]
    public void A_number_that_is_too_large_keeps_no_other_from_being_written()
    {
        using var folder = new TestFolder();
        File.WriteAllText(folder["preferences.json"], """{"level":7,"odd":1e99}""");
        using (new GameHost())
        {
            // 1e99 does not fit a float, so the default is given. Its neighbour is still read, and
            // the Flush below must not fail over it.
            Assert.Equal((7, 1f), (Preferences.GetInt("level"), Preferences.GetFloat("odd", 1)));
            Preferences.SetInt("level", 8);
            Preferences.Flush();
        }
        using (new GameHost()) Assert.Equal(8, Preferences.GetInt("level"));
    }

    /// <summary>
    /// Besides names that climb out or start at the root, those that end at the folder itself are
    /// refused: "", "./", "x/../" and "../folder/". What PathInside accepts lies below the folder.
    /// </summary>
    [Theory]
    [InlineData("../outside")]
    [InlineData("a/../../outside")]
    [InlineData("/etc/passwd")]
    [InlineData("")]
    [InlineData("./")]
    [InlineData("x/../")]
    [InlineData("../folder/")]
    public void A_name_from_outside_stays_in_its_folder(string name) =>
        Assert.Throws<ArgumentException>(() => Folders.PathInside("/some/folder", name));
}
