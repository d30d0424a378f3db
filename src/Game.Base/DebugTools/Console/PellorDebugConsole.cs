/*
 * Shows the filtered log as a scrolling list with a detail pane that opens below it. Buttons and
 * the filter change the ConsoleLog or the settings; OnLateUpdate notices a new log version, has
 * Refresh copy the filtered entries into m_shown, and binds a small pool of rows to the entries in
 * sight. ShowDetail and the splitter both go through PlaceDetail, which divides the height between
 * pane and list. Initialize must run once, after the wired fields and m_toggles are filled, as a
 * second call would subscribe twice.
 */
using System.Globalization;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.DebugTools;

/// <summary>The tab that shows the log. Only the rows in sight exist; it follows new messages while it is scrolled to its end.</summary>
public sealed class PellorDebugConsole : UiComponent
{
    public const float DefaultFontSize = 28;
    const float FontMin = 8, FontMax = 60, FontStep = 2;
    const float DefaultDetailHeightFraction = 0.4f, MinDetailHeight = 100, MinListAreaHeight = 150;
    const double RefreshInterval = 0.1;

    [Wired] internal TextField m_filterField = null!;
    [Wired] internal ScrollRect m_list = null!, m_detailScroll = null!;
    [Wired] internal UiRect m_listArea = null!, m_detailPanel = null!;
    [Wired] internal Glyphora m_detailTitle = null!, m_detailText = null!;
    [Wired] internal Splitter m_splitter = null!;
    [Wired] internal Button m_clearButton = null!, m_smallerButton = null!, m_largerButton = null!, m_topButton = null!, m_bottomButton = null!,
        m_copyButton = null!, m_closeDetailButton = null!;
    internal readonly List<(ConsoleKind Kind, Button Button, Glyphora Count, CanvasGroup Fade)> m_toggles = [];

    readonly List<ConsoleRow> m_rows = [];
    ConsoleLog m_log = new();
    DebugSettingsWrapper m_settings = new();
    ConsoleEntry[] m_shown = [];
    int m_shownVersion = -1;
    double m_nextRefresh;

    public ConsoleEntry? CurrentDetailEntry { get; private set; }

    float RowHeight => 3.2f * m_settings.ConsoleFontSize;
    UiRect Content => m_list.Content!;
    /// <summary>
    /// The greatest scroll distance: content of 1000 in a viewport of 600 gives 400, and content
    /// that fits gives 0.
    /// </summary>
    float Bottom => Math.Max(Content.Height - m_list.Viewport.Height, 0);

    public void Initialize(ConsoleLog log, DebugSettingsWrapper settings)
    {
        (m_log, m_settings) = (log, settings);
        m_filterField.Changed += text => log.Filter = text;
        foreach (var toggle in m_toggles) toggle.Button.Clicked += () => log.Toggle(toggle.Kind);
        m_clearButton.Clicked += ClearLogs;
        m_smallerButton.Clicked += () => SetFontSize(Math.Max(settings.ConsoleFontSize - FontStep, FontMin));
        m_largerButton.Clicked += () => SetFontSize(Math.Min(settings.ConsoleFontSize + FontStep, FontMax));
        m_topButton.Clicked += () => ScrollTo(0);
        m_bottomButton.Clicked += () => ScrollTo(Bottom);
        m_copyButton.Clicked += () => GameHost.Current.Platform.Clipboard.Text = m_detailText.Text;
        m_closeDetailButton.Clicked += () => ShowDetail(null);
        // The height is stored as clamped, not as asked for, and goes to disk when the drag ends
        // rather than at each move.
        m_splitter.Moved += upwards => settings.ConsoleDetailHeight = PlaceDetail(m_detailPanel.Height + upwards);
        m_splitter.Released += settings.Save;
    }

    /// <summary>Null closes the pane.</summary>
    public void ShowDetail(ConsoleEntry? entry)
    {
        // Set before PlaceDetail runs, which reads it to decide whether the list gives up room.
        CurrentDetailEntry = entry;
        m_detailPanel.Node.ActiveSelf = entry is not null;
        (m_detailTitle.Text, m_detailText.Text, m_detailText.FontSize) = (entry?.Title ?? "", entry?.Detail ?? "", m_settings.ConsoleFontSize);
        m_detailScroll.Content!.AnchoredPosition = default;
        PlaceDetail(m_settings.ConsoleDetailHeight > 0 ? m_settings.ConsoleDetailHeight : DefaultDetailHeightFraction * Rect.Height);
    }

    protected override void OnLateUpdate()
    {
        // The wait of 0.1 seconds lets a burst of messages be copied in one go.
        if (m_shownVersion != m_log.Version && GameHost.Current.Time.UnscaledNow >= m_nextRefresh) Refresh();
        // Two more rows cover those cut at the upper and lower edge. With rows of 89.6, a viewport
        // of 600 and an offset of 200, first is 2 and count is 6 + 2 = 8.
        var (first, count) = ((int)(Math.Max(Content.AnchoredPosition.Y, 0) / RowHeight), (int)(m_list.Viewport.Height / RowHeight) + 2);
        while (m_rows.Count < count) m_rows.Add(new(Content.Node, ShowDetail));
        // A row keeps its message for as long as that is in sight.
        for (var index = first; index < first + m_rows.Count; index++)
        {
            // The pool does not shrink, so after the font grows it can hold more rows than count;
            // the surplus gets null.
            var entry = index < m_shown.Length && index < first + count ? m_shown[index] : null;
            m_rows[index % m_rows.Count].Bind(entry, index, RowHeight, m_settings.ConsoleFontSize, isSelected: ReferenceEquals(entry, CurrentDetailEntry));
        }
    }

    void Refresh()
    {
        // Measured before the content gets its new length, which would move Bottom away from a
        // reader at the end. Half a row of slack still counts as the end.
        var isAtBottom = Bottom - Content.AnchoredPosition.Y <= RowHeight / 2;
        (m_shown, m_shownVersion, m_nextRefresh) = ([.. m_log.FilteredLogs], m_log.Version, GameHost.Current.Time.UnscaledNow + RefreshInterval);
        foreach (var (kind, _, count, fade) in m_toggles) (count.Text, fade.Alpha) = (m_log.CountOf(kind).ToString(CultureInfo.InvariantCulture), m_log.Shows(kind) ? 1 : 0.35f);
        Content.SetLength(1, m_shown.Length * RowHeight);
        if (isAtBottom || Content.AnchoredPosition.Y > Bottom) ScrollTo(Bottom);
    }

    void ScrollTo(float distance)
    {
        m_list.StopMovement();
        Content.AnchoredPosition = new(0, distance);
    }

    void ClearLogs()
    {
        m_log.Clear();
        ShowDetail(null);
    }

    void SetFontSize(float size)
    {
        m_settings.ConsoleFontSize = m_detailText.FontSize = size;
        m_settings.Save();
        // Called directly, since the log's version is unchanged but the row height, and with it
        // the content's length, is not.
        Refresh();
    }

    /// <summary>Gives the pane a height that leaves room for the list, and tells which.</summary>
    float PlaceDetail(float height)
    {
        // In a tab 1000 high whose list begins 192 below the top, the pane may take 1000 − 192 −
        // 150 = 658. The inner Max keeps that limit from falling below 100, where Math.Clamp would
        // throw.
        height = Math.Clamp(height, MinDetailHeight, Math.Max(Rect.Height + m_listArea.OffsetMax.Y - MinListAreaHeight, MinDetailHeight));
        m_detailPanel.SetLength(1, height);
        m_listArea.OffsetMin = new(0, CurrentDetailEntry is null ? 0 : height + DebugKit.Gap);
        return height;
    }

    /// <summary>The upper edge of the pane, which can be dragged.</summary>
    public sealed class Splitter : UiComponent, IDragHandler, IEndDragHandler
    {
        /// <summary>By so much the pointer is above it.</summary>
        public event Action<float>? Moved;
        public event Action? Released;

        public void OnDrag(PointerEventData data)
        {
            // Counted from the splitter's present middle, so it is what is still missing and not
            // the whole way since the drag began.
            if (Rect.TryGetLocalPoint(data.Position, out var pointer)) Moved?.Invoke(pointer.Y - Rect.Rect.Center.Y);
        }

        public void OnEndDrag(PointerEventData data) => Released?.Invoke();
    }
}
