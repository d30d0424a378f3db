using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Platform;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Board;
using Zarnock.Game.Screens;

namespace Zarnock.Player;

/// <summary>
/// Looks over the shoulder of whoever plays, and reads each screen once it has come to rest. What it stumbles over goes into a folder, with a picture.
/// </summary>
sealed class Reader(PlayedGame game)
{
    /// <summary>How many frames nothing may move for.</summary>
    const int Rest = 20;

    /// <summary>The folder, the language, the size of the window and that of the letters: "/tmp/read German 540x1166 x1". See tests/read.</summary>
    static readonly string[] s_task = (Environment.GetEnvironmentVariable("ZARNOCK_READER") ?? "").Split(' ');
    static readonly HashSet<int> s_read = [];
    static int s_pictures;

    int m_frame, m_seen;
    bool m_isRead;
    List<Stumble>? m_first;

    /// <summary>Null while nobody reads.</summary>
    public static Vector2Int? PictureSize { get; } = s_task.Length == 4 && Array.ConvertAll(s_task[2].Split('x'), int.Parse) is [var width, var height] ? new(width, height) : null;

    /// <summary>The game is about to start.</summary>
    public void Begin()
    {
        Device.Current.Language = Enum.Parse<SystemLanguage>(s_task[1]);
        game.Host.Loop.EndOfFrame.Add(OnFrame);
    }

    void OnFrame()
    {
        if (++m_frame % Rest != 0) return;
        // In the guided start there is no choice yet.
        if (PlayedGame.Find<EndlessMenuPanel>() is not null) game.Container.Resolve<FieldSizeController>().SelectFieldSize(s_task[3]);
        var seen = new HashCode();
        foreach (var text in Scene.FindAll<Glyphora>())
            foreach (var renderer in text.CanvasRenderers)
                if (renderer.Depth >= 0) seen.Add((renderer.Node.Position, renderer.InheritedAlpha, renderer.Color, string.GetHashCode(text.RawText.Span)));
        var now = seen.ToHashCode();
        if (now != m_seen) (m_seen, m_isRead, m_first) = (now, s_read.Contains(now), null);
        else if (!m_isRead) Read();
    }

    /// <summary>Looks twice if need be: what flies over a text is gone by then.</summary>
    void Read()
    {
        var stumbles = Eye.Look(out var picture);
        if (stumbles.Count > 0 && m_first is null)
        {
            m_first = stumbles;
            return;
        }
        m_isRead = s_read.Add(m_seen);
        stumbles.RemoveAll(stumble => !m_first!.Exists(first => (first.Text, first.Place) == (stumble.Text, stumble.Place)));
        Eye.Write(stumbles, picture, s_task[0], $"{string.Join('-', s_task[1..])}-{Environment.ProcessId}-{++s_pictures:000}", string.Join(' ', s_task[1..]));
    }
}
