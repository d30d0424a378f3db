using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Screens.Layouts;

/// <summary>Makes parts of a screen smaller where their container is lower than it was drawn. They never grow.</summary>
public sealed class UIElementScaler : Component
{
    [Wired] internal UiRect m_targetTransform = null!;
    /// <summary>The height for which the parts were drawn.</summary>
    internal float m_originalHeight = 1;
    internal Node[] m_scaleElements = [];

    public void UpdateScale()
    {
        var scale = new Vector3(Math.Clamp(m_targetTransform.Height / m_originalHeight, 0, 1));
        foreach (var element in m_scaleElements) element.LocalScale = scale;
    }

    protected override void OnStart() => UpdateScale();
}
