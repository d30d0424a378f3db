namespace Halvane;

/// <summary>What an owner does with an edit of one of its lists: checks it, or acts on it.</summary>
public delegate void StateListNotification<in TOwner, T>(TOwner owner, in StateListMutation<T> mutation);
