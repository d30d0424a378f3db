using Zarnock.Game.App;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Flow;

/// <summary>What a level that has ended hands on to those who show its result.</summary>
public sealed class SessionArgs : BaseModule.AbstractArgs
{
    readonly List<UIPanelData> m_widgetArgs = [];

    public IReadOnlyList<UIPanelData> WidgetArgs => m_widgetArgs;
    public bool IsWin { get; set; }

    /// <summary>How often the level can be restarted for nothing.</summary>
    public int RestartsCount { get; set; }

    /// <summary>The first data of a class, or of one derived from it.</summary>
    public UIPanelData? GetWidgetArgs(Type type) => m_widgetArgs.Find(type.IsInstanceOfType);
    public T? GetWidgetArgs<T>() where T : UIPanelData => (T?)GetWidgetArgs(typeof(T));

    public T GetOrCreateWidgetArgs<T>() where T : UIPanelData, new()
    {
        if (GetWidgetArgs<T>() is { } known) return known;
        var data = new T();
        m_widgetArgs.Add(data);
        return data;
    }

    public void Clear()
    {
        (IsWin, RestartsCount) = (false, 0);
        m_widgetArgs.Clear();
    }
}
