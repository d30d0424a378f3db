/*
 * Lists the saved log files, each with a switch, and acts on those that are switched on. Starting,
 * stopping and deleting go through Change, which runs the action and then lets Refresh rebuild the
 * rows and the status from the logger and the writer. Sharing reads the chosen files and gives
 * them to the publisher without touching the rows. The selection lives only in the switches of
 * m_items.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Screens.Activities;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Analytics;

/// <summary>Where a tester starts and stops the writing of events, and sends or deletes the files.</summary>
public sealed partial class LogsWindow : UIPanel
{
    /// <summary>
    /// LogsWindowTemplate fills the wired fields; they must be set before Initialize, which
    /// attaches the click handlers.
    /// </summary>
    [Wired] internal Node m_scrollContent = null!;
    [Wired] internal Button m_selectAllBtn = null!, m_deselectAllBtn = null!, m_shareBtn = null!, m_deleteBtn = null!, m_closeBtn = null!,
        m_startLogBtn = null!, m_stopLogBtn = null!;
    [Wired] internal ActivitySource m_writingActivity = null!;
    [Wired] internal Glyphora m_statusLabel = null!;

    /// <summary>
    /// Leads from a row's switch to the full path of its file. Refresh rebuilds it, so a selection
    /// doesn't outlive a change.
    /// </summary>
    readonly Dictionary<Switch, string> m_items = [];

    [Inject] IAnalyticsLogger AnalyticsLogger { get; set; } = null!;
    [Inject] IAnalyticsLogWriter LogWriter { get; set; } = null!;
    [Inject] ILogPublisher LogPublisher { get; set; } = null!;

    /// <summary>
    /// A copy, so Share and Delete work on the files that were chosen when they began.
    /// </summary>
    string[] SelectedPaths => [.. m_items.Where(item => item.Key.IsOn).Select(item => item.Value)];

    public override void Initialize(UIPanelData? data)
    {
        base.Initialize(data);
        m_startLogBtn.Clicked += () => Change(AnalyticsLogger.StartWrite);
        m_stopLogBtn.Clicked += () => Change(AnalyticsLogger.StopWrite);
        m_deleteBtn.Clicked += () => Change(Delete);
        m_selectAllBtn.Clicked += () => Select(true);
        m_deselectAllBtn.Clicked += () => Select(false);
        m_shareBtn.Clicked += () => Share().Forget();
        m_closeBtn.Clicked += () => InvokeHidePanel();
        Refresh();
    }

    void Change(Action change)
    {
        // An exception from the action mustn't keep Refresh from running: if the second of three
        // deletions fails, the list still has to show that the first file is gone.
        Log.Try(change);
        Refresh();
    }

    void Refresh()
    {
        var isOn = AnalyticsLogger.Enabled;
        m_writingActivity.SetActive(isOn);
        m_statusLabel.Text = isOn ? $"Writing, log file path: {LogWriter.CurrentLogFilePath}" : "Inactive";

        // The switch is a child of its row, so the parent has to be destroyed; otherwise the name
        // and the background would stay.
        foreach (var toggle in m_items.Keys) toggle.Node.Parent!.Destroy();
        m_items.Clear();
        foreach (var path in LogWriter.SavedLogsPaths)
        {
            m_scrollContent.Add(LogsWindowTemplate.FileRow(Path.GetFileName(path), out var toggle));
            m_items[toggle] = path;
        }
    }

    void Select(bool isOn)
    {
        foreach (var toggle in m_items.Keys) toggle.IsOn = isOn;
    }

    void Delete()
    {
        foreach (var path in SelectedPaths)
        {
            // The writer holds this file open without sharing it for deletion, so on Windows it
            // couldn't be deleted before it is closed.
            if (path == LogWriter.CurrentLogFilePath) AnalyticsLogger.StopWrite();
            File.Delete(path);
        }
    }

    async Task Share()
    {
        if (SelectedPaths is not { Length: > 0 } paths)
        {
            Log.Warning("Files for sharing not selected.");
            return;
        }
        // Stays off until all uploads have ended, so a second click can't send the same files
        // again.
        m_shareBtn.IsInteractable = false;
        try
        {
            // The uploads run side by side. If one fails, the others still run to their end, but
            // the whole is logged as an error.
            await Task.WhenAll(paths.Select(Upload));
            Log.Info("Analytics Logs upload: success");
        }
        catch (Exception e)
        {
            Log.Error($"Analytics Logs upload: error\n{e}");
        }
        // The window may have been destroyed during the upload.
        if (!IsDestroyed) m_shareBtn.IsInteractable = true;
    }

    /// <summary>A log is filed under the day that its name tells.</summary>
    async Task Upload(string path)
    {
        // It may still be written to.
        using var reader = new StreamReader(new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite));
        var name = Path.GetFileName(path);
        // The writer puts the date into the name, so "..._05.03.2024_14-10-00_..." is filed under
        // 5 March 2024. A name without such a pattern passes null as its day.
        await LogPublisher.PublishLogsAsync(name, reader.ReadToEnd(), Day().Match(name) is { Success: true } match ? ReadDay(match.Value) : null);

        DateTime ReadDay(string text)
        {
            // The pattern checks only digits and dots: "99.99.2024" matches it but is no date, and
            // then the file's creation time is used.
            if (DateTime.TryParseExact(text, "dd.MM.yyyy", CultureInfo.InvariantCulture, DateTimeStyles.None, out var day)) return day;
            Log.Error($"Could not parse DateTime from match '{text}'. Using file creation time");
            return File.GetCreationTime(path);
        }
    }

    [GeneratedRegex(@"\d{2}\.\d{2}\.\d{4}")]
    private static partial Regex Day();
}
