using Halvane;
using Zarnock.Engine.Composition;
using Zarnock.Engine.UI;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>Keeps the text on its node at what the store has to say of its prices, such as that nothing is paid.</summary>
public sealed class StoreNotice : UiComponent
{
    [Inject] InAppManager InAppManager { get; set; } = null!;

    protected override void OnEnabled() =>
        Node.GetComponent<Glyphora>()!.SetText(InAppManager.StoreNotice is { } notice ? Terms.Translate(notice) : "");
}
