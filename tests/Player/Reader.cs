using System.Text;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Drawing.OpenGL;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Platform;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Board;
using Zarnock.Game.Screens;

namespace Zarnock.Player;

/// <summary>
/// Looks over the shoulder of whoever plays, and reads each screen once it has come to rest, in windows of several sizes. What it stumbles over goes into a
/// folder, with a picture. What another reader has read by then, in whichever process, is not read again.
/// </summary>
sealed class Reader(PlayedGame game)
{
    /// <summary>How many frames nothing may move for.</summary>
    const int Rest = 20;

    /// <summary>The folder, the language, the size of the letters, and those of the windows: "/tmp/read German x1 540x1166 640x1040". See tests/read.</summary>
    static readonly string[] s_task = (Environment.GetEnvironmentVariable("ZARNOCK_READER") ?? "").Split(' ');
    static readonly Vector2Int[] s_windows = [.. from size in s_task.Skip(3) let sides = size.Split('x') select new Vector2Int(int.Parse(sides[0]), int.Parse(sides[1]))];
    static readonly HashSet<int> s_read = [];
    static int s_pictures;

    int m_frame, m_seen;
    bool m_isRead;
    string m_claim = "";
    List<Stumble>? m_first;

    /// <summary>Null while nobody reads.</summary>
    public static Vector2Int? PictureSize { get; } = s_windows is [var usual, ..] ? usual : null;

    public static string? Language { get; } = s_task.ElementAtOrDefault(1);

    /// <summary>The game is about to start.</summary>
    public void Begin()
    {
        Device.Current.Language = Enum.Parse<SystemLanguage>(Language!);
        game.Host.Loop.EndOfFrame.Add(OnFrame);
    }

    void OnFrame()
    {
        // A test may choose its own language, in which somebody else reads along.
        if (++m_frame % Rest != 0 || Terms.CurrentLanguage != Language) return;
        // In the guided start there is no choice yet.
        if (PlayedGame.Find<EndlessMenuPanel>() is not null) game.Container.Resolve<FieldSizeController>().SelectFieldSize(s_task[2]);
        var seen = new HashCode();
        foreach (var text in Scene.FindAll<Glyphora>())
            foreach (var renderer in text.CanvasRenderers)
                if (renderer.Depth >= 0) seen.Add((renderer.Node.Position, renderer.InheritedAlpha, renderer.Color, text.Color, string.GetHashCode(text.RawText.Span)));
        var now = seen.ToHashCode();
        if (now == m_seen)
        {
            if (!m_isRead) Read();
            return;
        }
        // It has gone before the second look, which somebody else may have.
        if (m_first is not null) File.Delete(m_claim);
        (m_seen, m_isRead, m_first) = (now, s_read.Contains(now), null);
    }

    /// <summary>Looks twice if need be: what flies over a text is gone by then.</summary>
    void Read()
    {
        if (m_first is null && !IsNew())
        {
            m_isRead = s_read.Add(m_seen);
            return;
        }
        var (found, isFirst, own) = (new List<Stumble>(), m_first is null, Gpu.Current.ScreenSize);
        foreach (var window in s_windows)
        {
            Fit(window);
            var stumbles = Eye.Look();
            found.AddRange(stumbles);
            if (isFirst) continue;
            stumbles.RemoveAll(stumble => !m_first!.Exists(first => (first.Text, first.Place) == (stumble.Text, stumble.Place)));
            var where = $"{Language} {window.X}x{window.Y} {s_task[2]}";
            Eye.Write(stumbles, s_task[0], $"{where.Replace(' ', '-')}-{Environment.ProcessId}-{++s_pictures:000}", where);
        }
        Fit(own);
        if (isFirst && found.Count > 0) m_first = found;
        else m_isRead = s_read.Add(m_seen);
    }

    /// <summary>Whoever makes the file has the screen to read.</summary>
    bool IsNew()
    {
        m_claim = Path.Combine(s_task[0], "seen", Language!, Sha256.HexOf(Encoding.UTF8.GetBytes(Eye.Sketch())));
        try
        {
            File.Open(m_claim, FileMode.CreateNew).Dispose();
            return true;
        }
        catch (IOException) when (File.Exists(m_claim))
        {
            return false;
        }
    }

    /// <summary>Lays the screen out for another window, without letting any time pass.</summary>
    void Fit(Vector2Int window)
    {
        if (Gpu.Current.ScreenSize == window) return;
        ((OpenGLGpu)Gpu.Current).BeginOffscreen(window);
        UiScreen.PixelSize = new(window.X, window.Y);
        Array.Find(game.Host.Loop.Stages.Children, static stage => stage.Type == typeof(Stage.Canvases))!.Run();
    }
}
