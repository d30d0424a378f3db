namespace Zarnock.Engine.Drawing;

/// <summary>Lends plain RGBA render targets for short use and keeps returned ones for a while.</summary>
public sealed class RenderTargetPool
{
    const int FramesKept = 60;

    readonly List<(RenderTarget Target, int Frame)> m_free = [];
    int m_frame;

    public static RenderTargetPool Shared { get; } = new();

    public RenderTarget Rent(int width, int height, int depthBits = 0, string name = "")
    {
        for (var i = m_free.Count - 1; i >= 0; i--)
        {
            var target = m_free[i].Target;
            if (target.Width != width || target.Height != height || target.DepthBits != depthBits) continue;
            m_free.RemoveAt(i);
            target.Name = name;
            return target;
        }
        return new RenderTarget(width, height, depthBits, name: name);
    }

    public void Return(RenderTarget target)
    {
        if (target.IsDestroyed) return;
        target.Filter = TextureFilter.Bilinear;
        target.Wrap = TextureWrap.Clamp;
        m_free.Add((target, m_frame));
    }

    /// <summary>Called once a frame: frees what nobody has asked for in the last second.</summary>
    public void Trim()
    {
        m_frame++;
        for (var i = m_free.Count - 1; i >= 0; i--)
        {
            if (m_frame - m_free[i].Frame < FramesKept) continue;
            m_free[i].Target.Dispose();
            m_free.RemoveAt(i);
        }
    }
}
