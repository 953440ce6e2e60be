namespace KZ;

/// <summary>Base of the client's data models.</summary>
public class IDataModel
{
    public virtual void OnInitData() { }

    public virtual void OnLogout() { }

    public virtual void OnLowMem() { }

    public virtual void OnClearData() { }

    public virtual void OnDestroyData() { }
}
