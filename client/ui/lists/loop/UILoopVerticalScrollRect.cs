using System;
using Engine;
using Engine.Pointers;
using Engine.UI;

namespace KZ;

/// <summary>
/// A <see cref="UILoopScrollRect"/> that goes down. Its grid needs a fixed number of columns. Pulling it past its end can ask for more items:
/// the script that loads them appends them and calls <see cref="FinishLoading"/>.
/// </summary>
public sealed class UILoopVerticalScrollRect : UILoopScrollRect
{
    enum LoadingStage { None, MoveToBottom, Loading }

    /// <summary>Lines are added, and kept, this much earlier than the view needs them.</summary>
    const float Ahead = 1;

    /// <summary>Whether pulling past the end starts a load, and how far.</summary>
    public bool autoLoading;
    public float loadingDistance = 30;

    /// <summary>Shown behind the last item while more are loaded.</summary>
    public SceneObject? loadingObject;

    public Action? startLoadingAction;

    LoadingStage _updateStage;

    private protected override Transform? LastNonCell =>
        loadingObject && ReferenceEquals(loadingObject.Transform.Parent, content) ? loadingObject.Transform : null;

    public override void OnDrag(PointerData data)
    {
        base.OnDrag(data);
        if (_updateStage != LoadingStage.None || !autoLoading || !ActiveAndEnabled || !content || verticalNormalizedPosition <= 1) return;
        var pulled = content.AnchoredPosition.y + View.Rect.height - content.Rect.height;
        if (pulled > loadingDistance) _updateStage = LoadingStage.MoveToBottom;
    }

    public override void OnEndDrag(PointerData data)
    {
        try { base.OnEndDrag(data); }
        finally { if (_updateStage == LoadingStage.MoveToBottom) StartLoading(); }
    }

    public override void FinishLoading()
    {
        if (_updateStage != LoadingStage.Loading) return;
        _updateStage = LoadingStage.None;
        HideLoadingObject();
    }

    protected override void CreateStep()
    {
        directionSign = -1;
        RequireGrid(GridLayout.Constraint.FixedColumns);
    }

    protected override float GetDimension(Vector2 vector) => vector.y;
    protected override Vector2 GetVector(float value) => new(0, value);

    protected override bool UpdateCells(Rect viewBounds, Rect contentBounds)
    {
        var (start, end) = Beyond(viewBounds, contentBounds);
        var (added, removed) = (0f, 0f);
        if (end < Ahead) added = NewCellAtEnd();
        else if (end > threshold + Ahead)
        {
            HideLoadingObject();
            removed = DeleteCellAtEnd();
        }
        if (start < Ahead) added += NewCellAtStart();
        else if (start > threshold + Ahead) removed += DeleteCellAtStart(added > 0);
        return added + removed > 0;
    }

    void StartLoading()
    {
        _updateStage = LoadingStage.Loading;
        if (loadingObject && content)
        {
            loadingObject.Transform.SetParent(content, keepWorld: false);
            loadingObject.SetActive(true);
            // At once: for the old length the list would begin to spring back.
            LayOut();
        }
        startLoadingAction?.Invoke();
    }

    void HideLoadingObject()
    {
        if (!LastNonCell) return;
        loadingObject!.SetActive(false);
        loadingObject.Transform.SetParent(Transform, keepWorld: false);
        LayOut();
    }
}
