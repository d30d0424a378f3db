/*
 * Checks that log lines reach their files as JSON, that full files are followed by new ones, and
 * that old ones are removed. Most tests go through the static LoggerWrapper, where StopLogStream
 * must come before a file is read; one writes to the rolling stream directly. Dates come from the
 * host's clock, so that file names agree with those the logger chooses.
 */
using System.Text.Json;
using Microsoft.Extensions.Logging;
using Zarnock.Engine;
using Zarnock.Engine.Loop;
using Zarnock.Game.Services;
using Zarnock.Testing;

namespace Zarnock.Game.Tests.Platform;

public sealed class LogFileTests : IDisposable
{
    readonly TestFolder m_folder = new();
    readonly GameHost m_host = new();
    /// <summary>
    /// A size of 1 means 1024 bytes, so a single test line can fill a file.
    /// </summary>
    readonly LogFileConfig m_files = new() { MaxLogFileSize = 1 };

    public void Dispose()
    {
        m_host.Dispose();
        m_folder.Dispose();
    }

    [Fact]
    public void Lines_are_json_and_those_of_a_stop_are_lost()
    {
        Assert.Equal("", LoggerWrapper.CurrentLogFileName);
        var logger = LoggerWrapper.GetLogger("Shop");
        logger.LogWarning("{message}", "before");
        LoggerWrapper.StopLogStream();
        // A second stop in a row must do no harm.
        LoggerWrapper.StopLogStream();
        logger.LogWarning("{message}", "meanwhile");
        LoggerWrapper.ContinueLogStream();
        Log.Error("after");
        LoggerWrapper.StopLogStream();

        var lines = File.ReadAllLines(LoggerWrapper.CurrentLogFileName).Select(line => JsonSerializer.Deserialize<Dictionary<string, string>>(line)!).ToList();
        // Both lines are in one file, so continuing appends to it. A message sent through Log gets
        // the category "Intercepted" and ends in a line break.
        Assert.Equal([("Warning", "Shop", "before"), ("Error", "Intercepted", "after\n")], lines.Select(line => (line["LogLevel"], line["Category"], line["Message"])));
        Assert.Equal(["Timestamp", "LogLevel", "Category", "Message", "logString", "stacktrace"], lines[1].Keys);
    }

    [Fact]
    public void A_full_file_makes_way_and_old_ones_go_at_the_start()
    {
        var today = m_host.Time.Clock.GetUtcNow();
        Directory.CreateDirectory(m_files.LogFileDirectoryPath);
        for (var daysAgo = 0; daysAgo < 7; daysAgo++)
        {
            File.WriteAllBytes(PathOf(daysAgo, 0), new byte[1024]);
            File.SetLastWriteTimeUtc(PathOf(daysAgo, 0), today.AddDays(-daysAgo).UtcDateTime);
        }
        LoggerWrapper.InitWithConfig(new() { LogFileConfig = m_files });
        // Files up to four days old stay; those of five and six days go.
        Assert.Equal([true, false, false], ((int[])[4, 5, 6]).Select(daysAgo => File.Exists(PathOf(daysAgo, 0))));

        // Today's file 0 is already full, so writing begins in file 1. The long line still goes
        // there, because a file is left only once it is full, and the next line opens file 2.
        foreach (var (length, sequence) in ((int, int)[])[(10, 1), (1024, 1), (10, 2)])
        {
            LoggerWrapper.ContinueLogStream();
            Log.Info(new string('x', length));
            LoggerWrapper.StopLogStream();
            Assert.Equal(PathOf(0, sequence), LoggerWrapper.CurrentLogFileName);
        }

        string PathOf(int daysAgo, int sequence) => m_files.GetFilePath(today.AddDays(-daysAgo), sequence);
    }

    [Fact]
    public void A_line_that_comes_in_parts_stays_whole()
    {
        using var stream = new CustomRollingFileStream(m_files, m_host.Time.Clock);
        var first = stream.FileName;
        stream.Write(new byte[1024]);
        stream.Write("middle"u8);
        stream.Write("end\nnext\n"u8);
        // The full file still takes the rest of the begun line, 1024 + 6 + 4 = 1034 bytes, and
        // "next" with its line break makes the 5 bytes of the new one.
        Assert.Equal([1034, 5], ((string[])[first, stream.FileName]).Select(file => new FileInfo(file).Length));
    }

    [Fact]
    public void Without_a_place_for_its_files_the_log_is_silent()
    {
        // A file where the directory should be keeps it from being created; logging must then
        // neither throw nor name a file.
        File.WriteAllText(m_files.LogFileDirectoryPath, "in the way");
        LoggerWrapper.GetLogger("Shop").LogError("{message}", "lost");
        Assert.Equal("", LoggerWrapper.CurrentLogFileName);
    }
}
