/*
 * Puts the model from the widget's data into a holder when shown and clears the holder when
 * hidden.
 */
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

public sealed class Model3DWidget : UiAnimatedWidget<ModelData>
{
    [Wired] internal UI3DObject m_holder = null!;

    public override void ShowWidget(UIPanelData? widgetData = null, bool immediate = false)
    {
        base.ShowWidget(widgetData, immediate);
        // Setup can return null, and then there is nothing to activate.
        if (m_holder.Setup(Data!.Model3d) is not { } model) return;
        model.ActiveSelf = true;
        Layers.SetLayerOnAll(model, m_holder.Node.Layer);
    }

    public override void HideWidget(bool immediate = false)
    {
        // Cleared before the base hides the widget, whatever immediate says.
        m_holder.ClearModel();
        base.HideWidget(immediate);
    }
}
