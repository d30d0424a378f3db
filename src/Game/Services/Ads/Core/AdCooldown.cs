using Zarnock.Engine.Loop;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>A wait between advertisements. A new one is not over until it is stopped, or was begun and has run out.</summary>
public sealed class AdCooldown(AbstractAdCooldownConfig config)
{
    double m_end = double.PositiveInfinity;

    public AbstractAdCooldownConfig Config => config;
    public bool CooldownCompleted => Now >= m_end;

    static double Now => GameHost.Current.Time.UnscaledNow;

    public void StartCooldown() => m_end = Now + config.Cooldown;

    public void StopCooldown() => m_end = double.NegativeInfinity;
}

public abstract class AbstractAdCooldownConfig : RemoteConfig, IAttributeSuffix
{
    public string Id { get; set; } = "";
    public AdType AdsType { get; set; }

    /// <summary>In seconds; asked for whenever the wait begins.</summary>
    public abstract float Cooldown { get; }
    public string RemoteFieldSuffix => Id;
}

/// <summary>As long as the remote configuration says. Mind the name: its second capital C is a Cyrillic one.</summary>
public sealed class AdCooldownСonfig : AbstractAdCooldownConfig
{
    [RemoteFloatFieldGrowthbook("ad_cooldown_value", applySuffix: true)] internal float m_cooldown = 60;

    public override float Cooldown => m_cooldown;
}

/// <summary>As long as the feature flags say.</summary>
public sealed class AppOpenCooldownConfig : AbstractAdCooldownConfig
{
    [RemoteFloatFieldGrowthbook("ad_cooldown_value", applySuffix: true)] internal float m_cooldown = 60;

    public override float Cooldown => m_cooldown;
}

/// <summary>As long as the entry of the same id in the settings of interstitials.</summary>
public sealed class CustomAdCooldownConfig(AdModuleDataProvider dataProvider) : AbstractAdCooldownConfig
{
    public override float Cooldown => dataProvider.GetCooldownData(Id)?.Cooldown ?? 0;
}
