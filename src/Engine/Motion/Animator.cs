using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.Motion;

/// <summary>
/// Plays the clips of a state graph on its node. Parameters and triggers only say what is wanted: the way to another state is taken in the
/// next update, one way in each. Leaving the scene's activity starts the graph anew, unless told otherwise.
/// </summary>
public sealed class Animator : Component
{
    static readonly Dictionary<string, int> s_ids = [];

    readonly Dictionary<int, float> m_numbers = [];
    readonly HashSet<int> m_triggers = [];
    readonly Dictionary<StateGraph.State, StateBehaviour[]> m_behaviours = [];

    StateGraph.State? m_state;
    Sequence? m_playing;
    double m_time;

    public Animator(StateGraph graph)
    {
        Graph = graph;
        foreach (var state in graph.States) m_behaviours[state] = Array.ConvertAll(state.Behaviours, make => make());
        Behaviours = [.. m_behaviours.Values.SelectMany(behaviours => behaviours)];
        ResetParameters();
    }

    public StateGraph Graph { get; }

    /// <summary>All behaviours of all states, for those who inject them.</summary>
    public IReadOnlyList<StateBehaviour> Behaviours { get; }

    public float Speed { get; set; } = 1;
    public bool IgnoresTimeScale { get; set; }

    /// <summary>Goes on from where it was after its node was inactive.</summary>
    public bool KeepsState { get; set; }

    /// <summary>The name of the present state; empty before the first update.</summary>
    public string CurrentState => m_state?.Name ?? "";

    /// <summary>How often the present clip has played, in parts: 1 is its end.</summary>
    public float PlayedShare => m_state is null ? 0 : m_playing is { Duration: > 0 and var length } ? (float)(m_time / length) : 1;

    /// <summary>The number that stands for a parameter's name, the same for the whole run of the program.</summary>
    public static int Id(string parameter)
    {
        if (!s_ids.TryGetValue(parameter, out var id)) s_ids[parameter] = id = s_ids.Count + 1;
        return id;
    }

    public bool HasState(string name) => Graph.Find(name) is not null;

    /// <summary>The seconds of a state's clip; 0 without one.</summary>
    public double GetLength(string state) => Graph.Find(state)?.Clip?.GetLength(Node) ?? 0;

    /// <summary>Set until a way that asks for it is taken.</summary>
    public void SetTrigger(string name) => SetTrigger(Id(name));
    public void SetTrigger(int id) => m_triggers.Add(id);
    public void ResetTrigger(string name) => ResetTrigger(Id(name));
    public void ResetTrigger(int id) => m_triggers.Remove(id);
    public bool IsTriggered(int id) => m_triggers.Contains(id);

    public void SetFloat(string parameter, float value) => SetFloat(Id(parameter), value);
    public void SetFloat(int id, float value) => m_numbers[id] = value;
    public float GetFloat(string parameter) => GetFloat(Id(parameter));
    public float GetFloat(int id) => m_numbers.GetValueOrDefault(id);

    public void SetInteger(string parameter, int value) => SetFloat(Id(parameter), value);
    public int GetInteger(string parameter) => (int)GetFloat(Id(parameter));

    public void SetBool(string parameter, bool value) => SetFloat(Id(parameter), value ? 1 : 0);
    public bool GetBool(string parameter) => GetFloat(Id(parameter)) != 0;

    /// <summary>Back to the beginning: parameters at their defaults, no trigger set, the first state entered in the next update.</summary>
    public void Rebind()
    {
        m_playing?.Rewind();
        Leave();
        ResetParameters();
    }

    /// <summary>Goes to a state at once, at a share of its clip. Events before that time are left out. False when there is no such state.</summary>
    public bool Play(string state, float share = 0)
    {
        if (Graph.Find(state) is not { } found) return false;
        Enter(found, share);
        return true;
    }

    /// <summary>Plays the present state from a share of its clip: 1 shows its end.</summary>
    public void Seek(float share)
    {
        if ((m_state ?? Graph.States.FirstOrDefault()) is { } state) Play(state.Name, share);
    }

    /// <summary>Plays a state and waits for the end of its clip, or until something else is played. A missing state is no wait.</summary>
    public async Task PlayAsync(string state, CancellationToken token = default)
    {
        if (!Play(state)) return;
        var playing = m_playing;
        await Tasks.Wait.Until(() => m_playing != playing || PlayedShare >= 1 || IsDestroyed, token);
    }

    /// <summary>Plays on by some seconds. When a way is due, it is taken instead, and the new state shown as it begins.</summary>
    public void Advance(float seconds)
    {
        if (m_state is null)
        {
            if (Graph.States.Count > 0) Enter(Graph.States[0], 0);
        }
        else if (FindWay() is { } way)
        {
            foreach (var condition in way.Conditions)
                if (condition.IsTrigger) m_triggers.Remove(condition.Parameter);
            Enter(Graph.Find(way.To)!, 0);
        }
        else
        {
            var state = m_state;
            var speed = Speed * state.Speed * (state.SpeedParameter == "" ? 1 : GetFloat(state.SpeedParameter));
            Move(Math.Max(m_playing?.PlayOnFrom(m_time, seconds * speed) ?? m_time + seconds * speed, 0), withCallbacks: true);
            foreach (var behaviour in m_behaviours[state])
                if (m_state == state) behaviour.OnStateUpdate(this);
        }
    }

    protected override void OnUpdate()
    {
        var time = GameHost.Current.Time;
        Advance(IgnoresTimeScale ? time.UnscaledDelta : time.Delta);
    }

    protected override void OnDisabled()
    {
        if (!KeepsState && !Node.ActiveInHierarchy) Rebind();
    }

    protected override void OnDestroyed() => m_playing?.Kill();

    void ResetParameters()
    {
        m_triggers.Clear();
        m_numbers.Clear();
        foreach (var (id, value) in Graph.Defaults) m_numbers[id] = value;
    }

    StateGraph.Way? FindWay()
    {
        StateGraph.Way? found = null;
        foreach (var way in Graph.Ways)
        {
            if (way.From is not null && (found is not null || way.From != m_state!.Name) || !Holds(way)) continue;
            if (way.From is null) return way;
            found = way;
        }
        return found;
    }

    bool Holds(StateGraph.Way way)
    {
        var isTriggered = false;
        foreach (var condition in way.Conditions)
        {
            if (!condition.Holds(this)) return false;
            isTriggered |= condition.IsTrigger;
        }
        // A number that stays as it is would enter the state again and again.
        return isTriggered || way.From is not null || way.To != m_state!.Name;
    }

    void Enter(StateGraph.State state, float share)
    {
        Leave();
        (m_state, m_time) = (state, -1);
        m_playing = state.Clip?.Build(Node);
        Move(share * (m_playing?.Duration ?? 0), withCallbacks: share == 0);
        foreach (var behaviour in m_behaviours[state])
            if (m_state == state) behaviour.OnStateEnter(this);
    }

    void Move(double time, bool withCallbacks)
    {
        // A clip that is over or waits holds everything in place, which is news to nobody.
        var isNews = m_playing is { IsComplete: false } && time != m_time;
        m_time = time;
        m_playing?.MoveTo(time, withCallbacks);
        if (isNews) m_playing?.TellTargets();
    }

    void Leave()
    {
        if (m_state is not { } state) return;
        foreach (var behaviour in m_behaviours[state]) behaviour.OnStateExit(this);
        m_state = null;
        m_playing?.Kill();
        m_playing = null;
    }
}
