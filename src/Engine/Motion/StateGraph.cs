namespace Zarnock.Engine.Motion;

/// <summary>
/// States, each with a clip and behaviours, and the ways between them. The state added first is where an animator begins.
/// </summary>
public sealed class StateGraph
{
    internal sealed record State(string Name, Clip? Clip, float Speed, string SpeedParameter, Func<StateBehaviour>[] Behaviours);
    internal sealed record Way(string? From, string To, When[] Conditions);

    internal List<State> States { get; } = [];
    internal List<Way> Ways { get; } = [];
    internal Dictionary<int, float> Defaults { get; } = [];

    /// <param name="speedParameter">A number of the animator that the clip's speed is multiplied by.</param>
    public StateGraph Add(string name, Clip? clip = null, float speed = 1, string speedParameter = "", params Func<StateBehaviour>[] behaviours)
    {
        if (Find(name) is not null) throw new ArgumentException($"There already is a state \"{name}\".", nameof(name));
        States.Add(new(name, clip, speed, speedParameter, behaviours));
        return this;
    }

    /// <summary>Goes on when all conditions hold. Of several ways the one added first is taken, those from any state before the others.</summary>
    public StateGraph Connect(string from, string to, params When[] conditions) => Connect(new Way(Checked(from), Checked(to), conditions));

    public StateGraph ConnectAny(string to, params When[] conditions) => Connect(new Way(null, Checked(to), conditions));

    /// <summary>What a parameter holds until somebody sets it: 0 unless told here.</summary>
    public StateGraph SetDefault(string parameter, float value)
    {
        Defaults[Animator.Id(parameter)] = value;
        return this;
    }

    internal State? Find(string name) => States.Find(state => state.Name == name);

    StateGraph Connect(Way way)
    {
        Ways.Add(way);
        return this;
    }

    string Checked(string name) => Find(name) is not null ? name : throw new ArgumentException($"There is no state \"{name}\".");
}
