namespace Zarnock.Game.Ui.Presenters;

/// <summary>Presents a view of the scene until it is completed, or its node goes.</summary>
public abstract class BaseSceneComponentPresenter<TView> : BaseSceneComponentPresenterWithResult<TView, bool> where TView : class
{
    protected void Complete() => SetResult(true);

    protected override void OnDestroyed() => Complete();
}
