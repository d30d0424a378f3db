/*
 * Shows the build's description, set once at each showing, and a clock that Tick rewrites.
 */
using System.Globalization;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Services;

/// <summary>Stands in a corner of a tester's recordings: which build it was, and when.</summary>
public sealed class BuildVersionPanel : UIPanelAnimated
{
    [Wired] internal Glyphora m_versionTextName = null!, m_timeText = null!;
    internal bool m_enableShowTime = true;

    /// <summary>
    /// Exactly as long as "HH:mm:ss:fff", for example 09:05:07:042. A longer format would make
    /// TryFormat return false and the clock stand still. Reusing the buffer spares a new string at
    /// each tick.
    /// </summary>
    readonly char[] m_time = new char[12];

    [Inject] GameTime Time { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        m_timeText.Node.ActiveSelf = m_enableShowTime;
        m_versionTextName.SetText(BuildVersionProvider.Describe());
        base.ShowPanel(showInstant);
    }

    public override void Tick()
    {
        if (m_enableShowTime && Time.LocalNow.TryFormat(m_time, out var length, "HH:mm:ss:fff", CultureInfo.InvariantCulture)) m_timeText.SetText(m_time.AsSpan(0, length));
    }
}
