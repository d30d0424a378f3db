using Zarnock.Engine.Composition;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Fireworks;

/// <summary>On the result of a level that has counted towards the booster.</summary>
public sealed class FireworksResultProgressWidget : EventResultItemWidget
{
    [Inject] IFireworksModule Module { get; set; } = null!;
    [Inject] FireworksDataModel Model { get; set; } = null!;
    [Inject] FireworksProvider Provider { get; set; } = null!;

    protected override (int Current, int Goal) Progress => (Model.Data.CurrentProgress, Provider.GetLevelsToActivateBooster());
    protected override int CountBeforeLevel => Module.ProgressBeforeLevel ?? 0;

    public static FireworksResultProgressWidget Create()
    {
        var item = new FireworksResultProgressWidget();
        item.Build("rocket", Kit.Icon("spark", UiRect.Box(56, 56, -30, anchor: Anchor.Right), Kit.Gold));
        return item;
    }

    /// <summary>The level that lights the booster is shown, too.</summary>
    public override bool CanShow() => Module.ProgressBeforeLevel is not null;
}
