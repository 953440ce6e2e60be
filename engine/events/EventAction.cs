namespace Engine.Events;

/// <summary>A listener of a wired event.</summary>
public delegate void EventAction();

public delegate void EventAction<in T>(T value);

public delegate void EventAction<in T1, in T2>(T1 first, T2 second);

public delegate void EventAction<in T1, in T2, in T3>(T1 first, T2 second, T3 third);
