/// <summary>When an <see cref="AnimationNode"/> is over: with its shortest clip, with its longest, or after a time.</summary>
public enum AnimationNodeStrategy { _FIRST_DONE, _LAST_DONE, _DELTA }
