namespace Halvane;

/// <summary>What an enabled text hears of: the settings, its fonts and its fit steps. Its styles do that for themselves.</summary>
sealed class TextSubscriptions(GlyphoraBase text)
{
    RosterHandle broadcasts;
    SourceMembership<IStateChangeSource, GlyphoraBase> font, fontStack;
    ReferenceBinding<FitStep>? fitSteps;

    public bool IsActive => broadcasts.IsActive;

    public void Start()
    {
        FollowFitSteps();
        if (IsActive) return;
        broadcasts = TextBroadcasts.Add(text);
        FollowFonts();
    }

    public void Stop()
    {
        fitSteps?.Clear();
        if (!IsActive) return;
        TextBroadcasts.Remove(ref broadcasts);
        FollowFonts();
    }

    /// <summary>The text has other fonts.</summary>
    public void FollowFonts()
    {
        FontAudience.All.Rewire(ref font, IsActive ? text.Font : null, text);
        FontAudience.All.Rewire(ref fontStack, IsActive ? text.FontStack : null, text);
    }

    /// <summary>The text has other fit steps.</summary>
    public void FollowFitSteps()
    {
        if (text.LocalFitSteps is null && fitSteps is null) return;
        (fitSteps ??= new(step => step.Changed += OnFitStepChanged, step => step.Changed -= OnFitStepChanged)).Reconcile(text.LocalFitSteps);
    }

    void OnFitStepChanged(IStateChangeSource source, in StateChange change) => text.SetDirty(GlyphoraDirty.Layout);
}
