namespace KZ;

/// <summary>A view of one datum of a list.</summary>
public class UIBaseCell : UIBaseView
{
    protected object? _data;

    /// <summary>The datum's place in its list, from 0 on.</summary>
    public int index { get; set; }

    /// <summary>A datum marks the cell; none recycles it, inside the call.</summary>
    public virtual object? data
    {
        get => _data;
        set
        {
            _data = value;
            RefreshCell();
        }
    }

    public void RefreshCell()
    {
        if (_data is null) OnRecycle();
        else InvalidView();
    }

    /// <summary>Lets go of what belonged to the last datum: the cell may be used for another one.</summary>
    public virtual void OnRecycle() { }
}
