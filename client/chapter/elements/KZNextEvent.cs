namespace KZ;

/// <summary>What happens next in a level: a step of an event with the rows it shows, how it starts and the effect that comes before it.</summary>
public sealed class KZNextEvent
{
    /// <summary>What the hero does to start the event of an element.</summary>
    public enum StartType { None, Click, Enter, Exit }

    public enum Type { None, Trigger, Battle, DragButton, Trade, Dialogue, Choice, Altar, Reel }

    const string NoId = "0";

    public KZNextEvent() { }

    public KZNextEvent(Type type, string id, string? preEffect)
    {
        eNextType = type;
        sNextId = id;
        sPreEffectId = preEffect;
    }

    public KZNextEvent(SDLevelEvent row) : this((Type)row.NextType, row.NextID, row.PreEffect) => eStartType = (StartType)row.StartType;

    public StartType eStartType { get; set; }
    public Type eNextType { get; set; }

    /// <summary>The key of the step's row; a trigger can have several, separated by ',' or '|'.</summary>
    public string sNextId { get; set; } = NoId;

    public string? sPreEffectId { get; set; }

    public bool IsValidEvent => eNextType != Type.None && !SDHelper.GetSDIsZeroString(sNextId.Trim());

    public bool HasPreEffect => sPreEffectId is not null && !SDHelper.GetSDIsZeroString(sPreEffectId);

    /// <summary>Empties it, so that it is no longer valid.</summary>
    public void Destroy()
    {
        eStartType = StartType.None;
        eNextType = Type.None;
        sNextId = NoId;
        sPreEffectId = null;
    }

    public override string ToString() =>
        $"(StartType: {eStartType}, NextType: {eNextType}, NextID: {sNextId}, PreEffectID: {sPreEffectId})";
}
