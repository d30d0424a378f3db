namespace Zarnock.Engine.Motion;

/// <summary>A condition for going from one state to the next.</summary>
public readonly record struct When
{
    enum Kind : byte { Trigger, Above, Below, Equal, NotEqual, Played }

    readonly Kind m_kind;
    readonly int m_parameter;
    readonly float m_value;

    When(Kind kind, string parameter, float value) => (m_kind, m_parameter, m_value) = (kind, Animator.Id(parameter), value);

    /// <summary>The clip has played once to its end.</summary>
    public static When Ended => Played(1);

    /// <summary>The clip has played this share of its length.</summary>
    public static When Played(float share) => new(Kind.Played, "", share);

    /// <summary>The trigger is set. Taking the way that asks for it resets it.</summary>
    public static When Trigger(string name) => new(Kind.Trigger, name, 0);

    public static When True(string parameter) => new(Kind.NotEqual, parameter, 0);
    public static When False(string parameter) => new(Kind.Equal, parameter, 0);
    public static When Equal(string parameter, int value) => new(Kind.Equal, parameter, value);
    public static When NotEqual(string parameter, int value) => new(Kind.NotEqual, parameter, value);
    public static When Above(string parameter, float value) => new(Kind.Above, parameter, value);
    public static When Below(string parameter, float value) => new(Kind.Below, parameter, value);

    internal bool IsTrigger => m_kind == Kind.Trigger;
    internal int Parameter => m_parameter;

    internal bool Holds(Animator animator) => m_kind switch
    {
        Kind.Trigger => animator.IsTriggered(m_parameter),
        Kind.Played => animator.PlayedShare >= m_value,
        Kind.Above => animator.GetFloat(m_parameter) > m_value,
        Kind.Below => animator.GetFloat(m_parameter) < m_value,
        Kind.Equal => animator.GetFloat(m_parameter) == m_value,
        _ => animator.GetFloat(m_parameter) != m_value,
    };
}
