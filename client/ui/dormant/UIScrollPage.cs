using System;
using System.Collections.Generic;
using Engine;
using Engine.Pointers;
using Engine.UI;

namespace Veltra.Framework;

/// <summary>
/// A horizontal pager that has objects only for the pages in view and reuses them. Belongs on the scroll view's object, and does nothing
/// until <see cref="Reset"/>. Screens use <see cref="KZ.UIScrollPage"/>.
/// </summary>
public class UIScrollPage : ScriptComponent, IBeginDrag, IEndDrag
{
    public delegate void OnShowPageDelegate(int pageIndex, SceneObject page);

    /// <summary>For callers that keep such a callback. The pager itself calls none when it hides a page.</summary>
    public delegate void OnHidePageDelegate(int pageIndex, SceneObject page);

    /// <summary>How far, in units, a page has to be out of view before it is recycled.</summary>
    const float Margin = 10;

    const float _delay = 0.1f;

    public uint m_PageNum = 10;
    public float m_Smooting = 10;

    /// <summary>The least movement at the end of a drag that turns a page.</summary>
    public float m_MinOffset = 1;

    /// <summary>The template of the pages, which lies in the scroll view's content.</summary>
    public SceneObject m_PageItem = null!;

    /// <summary>The pages in view, in order, and the spare ones.</summary>
    readonly List<SceneObject> _showPageItems = [], _unusedPageItems = [];

    OnShowPageDelegate? _onShowPage;
    ScrollView _rectScroll = null!;
    Vector3 _startPageItemPos;
    bool _inited, _isDrag;
    int _currentPageIndex = -1;
    float _targethorizontal, _startime;

    /// <summary>How many pages lie before the first one that is shown.</summary>
    int _hideHeadNum;

    public uint PageNum { get => m_PageNum; set => m_PageNum = Math.Max(1, value); }
    public float Smooting { get => m_Smooting; set => m_Smooting = MathF.Max(1, value); }
    public float MinOffset { get => m_MinOffset; set => m_MinOffset = MathF.Max(1, value); }

    RectTransform Content => _rectScroll.Content!;
    Rect View => (_rectScroll.Viewport ? _rectScroll.Viewport : _rectScroll.RectTransform).Rect;

    /// <summary>The index of the page behind the last one that is shown.</summary>
    int NextPage => _hideHeadNum + _showPageItems.Count;

    public void SetOnShowDelegate(OnShowPageDelegate? callback) => _onShowPage = callback;

    /// <summary>Goes to the first page, with new pages.</summary>
    public void Reset()
    {
        ReclyAllItem();
        _rectScroll = Get<ScrollView>()!;
        _hideHeadNum = _currentPageIndex = 0;
        _startime = Time.Now;
        HangAtTopLeft((RectTransform)m_PageItem.Transform);
        HangAtTopLeft(Content);
        m_PageItem.SetActive(false);
        _startPageItemPos = m_PageItem.Transform.LocalPosition;
        Content.SizeDelta = new(View.width * m_PageNum, View.height);
        _targethorizontal = _rectScroll.HorizontalNormalizedPosition = 0;
        ShowPage(0, 0);
        _inited = true;
    }

    /// <summary>Takes all pages away.</summary>
    public void ReclyAllItem()
    {
        while (_showPageItems.Count > 0) HidePage(0);
    }

    public void AdjustPageContent(int newPageIdx) => _currentPageIndex = newPageIdx;

    public void OnBeginDrag(PointerData data) => _isDrag = true;

    public void OnEndDrag(PointerData data)
    {
        _isDrag = false;
        if (!_inited) return;
        var way = data.Delta.x;
        var page = MathF.Abs(way) < m_MinOffset ? NearestPage() : way > 0 ? _currentPageIndex - 1 : _currentPageIndex + 1;
        _currentPageIndex = Math.Clamp(page, 0, (int)m_PageNum - 1);
        _targethorizontal = PositionOf(_currentPageIndex);
    }

    protected override void FrameStep()
    {
        if (!_inited || Time.Now < _startime + _delay) return;
        var (width, scrolled) = (View.width, -Content.AnchoredPosition.x);
        while (_showPageItems.Count > 0 && width * (_hideHeadNum + 1) - scrolled < -Margin && NextPage < m_PageNum)
        {
            HidePage(0);
            _hideHeadNum++;
        }
        while (_showPageItems.Count > 0 && _hideHeadNum > 0 && width * (NextPage - 1) - scrolled > width + Margin)
            HidePage(_showPageItems.Count - 1);
        while (_hideHeadNum > 0 && width * _hideHeadNum - scrolled > 0) ShowPage(--_hideHeadNum, 0);
        while (NextPage < m_PageNum && width * NextPage - scrolled < width) ShowPage(NextPage, _showPageItems.Count);
        if (_isDrag) return;
        var position = _rectScroll.HorizontalNormalizedPosition;
        _rectScroll.HorizontalNormalizedPosition = Maths.Lerp(position, _targethorizontal, Time.Delta * m_Smooting);
    }

    void ShowPage(int index, int place)
    {
        var page = _unusedPageItems.Count > 0 ? _unusedPageItems[0] : SceneObject.Copy(m_PageItem);
        _unusedPageItems.Remove(page);
        page.Transform.SetParent(m_PageItem.Transform.Parent, keepWorld: false);
        page.Transform.LocalScale = Vector3.One;
        page.Transform.LocalPosition = _startPageItemPos + new Vector3(View.width * index, 0, 0);
        page.SetActive(true);
        _showPageItems.Insert(place, page);
        _onShowPage?.Invoke(index, page);
    }

    void HidePage(int place)
    {
        _showPageItems[place].SetActive(false);
        _unusedPageItems.Add(_showPageItems[place]);
        _showPageItems.RemoveAt(place);
    }

    int NearestPage()
    {
        var position = _rectScroll.HorizontalNormalizedPosition;
        var nearest = 0;
        for (var i = 1; i < m_PageNum; i++)
            if (MathF.Abs(PositionOf(i) - position) < MathF.Abs(PositionOf(nearest) - position)) nearest = i;
        return nearest;
    }

    float PositionOf(int page) => m_PageNum > 1 ? page / (m_PageNum - 1f) : 0;

    static void HangAtTopLeft(RectTransform rect) => rect.AnchorMin = rect.AnchorMax = rect.Pivot = new(0, 1);
}
