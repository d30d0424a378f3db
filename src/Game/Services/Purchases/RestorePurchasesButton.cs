using Zarnock.Engine.Composition;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Services;

/// <summary>Lets the button of its node bring back what the player has bought for good.</summary>
public sealed class RestorePurchasesButton : UiComponent
{
    [Inject] InAppManager InAppManager { get; set; } = null!;

    protected override void OnAwake() => GetComponent<Button>()!.Clicked += () => InAppManager.RestorePurchases(null, "settings_restore");

    protected override void OnEnabled() => Node.ActiveSelf = InAppManager.IsActive;
}
