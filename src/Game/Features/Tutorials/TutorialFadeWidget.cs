using Zarnock.Engine.Motion;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Darkness that swallows touches, but for those in its holes.</summary>
public class TutorialFadeWidget : BaseTutorialFadeWidget
{
    internal MaskRaycastFilters? m_maskRaycastFilters;

    public override Tween Show()
    {
        m_maskRaycastFilters?.Node.ActiveSelf = true;
        return base.Show();
    }

    public override Tween Hide()
    {
        m_maskRaycastFilters?.Node.ActiveSelf = false;
        return base.Hide();
    }

    /// <summary>Whether there was a group of this id since the darkness came.</summary>
    public bool HasFade(string id) => CurrentData.ContainsKey(id);

    public override void RemoveFade(string id)
    {
        if (m_maskRaycastFilters is not null && CurrentData.TryGetValue(id, out var group))
            foreach (var item in group.FadeItems) m_maskRaycastFilters.RemoveTransform(item.MaskTransform);
        base.RemoveFade(id);
    }

    protected override void UpdateItemRaycast(TutorialFadeItem item, bool ignoreRaycast)
    {
        if (!ignoreRaycast) m_maskRaycastFilters?.AddTransform(item.MaskTransform);
    }
}

/// <summary>Darkness whose holes decide by themselves whether they take touches.</summary>
public sealed class TutorialSoftMaskFadeWidget : BaseTutorialFadeWidget
{
    protected override void UpdateItemRaycast(TutorialFadeItem item, bool ignoreRaycast) => item.MaskImage.RaycastTarget = !ignoreRaycast;
}
