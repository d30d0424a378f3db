using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Services;

/// <summary>Sways the label of a sale now and then, for as long as it is seen.</summary>
public sealed class InAppHintOfferLabelAnimation : UiComponent
{
    internal TweenRotationParameters[] m_saleRotationParameters = [];

    protected override void OnEnabled()
    {
        var sequence = new Sequence(this);
        foreach (var step in m_saleRotationParameters) sequence.Append(Node.DOLocalRotate(step));
        sequence.SetLoops(-1);
    }

    protected override void OnDisabled() => Tweens.Kill(this);
}
