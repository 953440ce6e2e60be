using System;
using System.Linq;
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>A page of domains, which a party member unlocks for coins, from each domain to the next.</summary>
public sealed class UICharacterDomain : UIBaseView
{
    /// <summary>Removes the red from the image of a domain that isn't unlocked.</summary>
    static readonly Color s_lockedTint = new(0, 1, 1, 1);

    /// <summary>Blocks input while an unlocking is shown.</summary>
    public SceneObject maskObject = null!;

    /// <summary>Copied for each domain that led to the new one, from which the copy moves to it.</summary>
    public SceneObject? trailPrefab;

    /// <summary>Has an animation, which is played around the new domain.</summary>
    public SceneObject domainCircleObject = null!;

    public float trailTweenTime = 1;

    /// <summary>A button for each domain. Its first child marks a locked domain, its second one that can be unlocked.</summary>
    public Button[] domainBtnArray = [];

    KZCharacterData _characterData = null!;
    SDDomainPage? _domainPage;
    SDDomain?[] _domainArray = [];
    Action? _onUnlockDomainDelegate;

    /// <summary>True when the member lacks the domain and has one of those that lead to it.</summary>
    public static bool CanUnlock(KZCharacterRunData runData, SDDomain domain) =>
        !KZInPortalProcess.HasBattleDomain(runData, domain.ID)
        && KZInPortalProcess.HasBattleDomain(runData, [.. RowLookup.Ids(domain.PreDomain)]);

    public void Set(KZCharacterData characterData, SDDomainPage domainPage, Action? onUnlockDomain)
    {
        _characterData = characterData;
        _domainPage = domainPage;
        _onUnlockDomainDelegate = onUnlockDomain;
        SDDomain?[] domains = [.. RowLookup.Ids(domainPage.DomainList).Select(static id => SDDomain.GetElement(id).OrLog(id))];
        if (domains.Length > 0) _domainArray = domains;
        if (_domainArray.Length < domainBtnArray.Length)
            Logger.LogErr($"{nameof(SDDomainPage)} {domainPage.ID} has {_domainArray.Length} domains for {domainBtnArray.Length} buttons");
        UpdateView();
    }

    [Message]
    public void OnClickDomain(int index)
    {
        if (_domainArray[index] is not { } domain) return;
        if (UIManager.OpenSingle(UITypes._UI_LEVEL_CHARACTER_DOMAININFO) is UICharacterDomainInfo info)
            info.Set(_characterData, domain, () => ShowUnlocking(index, domain));
    }

    protected override void UpdateView()
    {
        base.UpdateView();
        if (_domainPage is null) return;
        maskObject.SetActive(false);
        for (var i = 0; i < domainBtnArray.Length; i++) ShowDomain(domainBtnArray[i], i < _domainArray.Length ? _domainArray[i] : null);
    }

    void ShowDomain(Button button, SDDomain? domain)
    {
        button.Object.SetActive(domain is not null);
        if (domain is null) return;
        var isUnlocked = KZInPortalProcess.HasBattleDomain(_characterData.runtimeData, domain.ID);
        var canUnlock = CanUnlock(_characterData.runtimeData, domain);
        button.Transform.GetChild(0).Object.SetActive(!isUnlocked && !canUnlock);
        button.Transform.GetChild(1).Object.SetActive(canUnlock);
        var image = button.Get<Image>()!;
        image.Color = isUnlocked ? Color.White : s_lockedTint;
        image.Sprite = ItemIcon.Of(domain);
    }

    /// <summary>Called when the domain has been unlocked. By then another page may have taken the place of this one.</summary>
    void ShowUnlocking(int index, SDDomain domain)
    {
        if (!this)
        {
            _onUnlockDomainDelegate?.Invoke();
            return;
        }
        maskObject.SetActive(true);
        var hasTrail = false;
        foreach (var id in RowLookup.Ids(domain.PreDomain))
        {
            var from = Array.FindIndex(_domainArray, before => before?.ID == id);
            if (from < 0 || from >= domainBtnArray.Length || !KZInPortalProcess.HasBattleDomain(_characterData.runtimeData, id)) continue;
            hasTrail = true;
            SendTrail(domainBtnArray[from], domainBtnArray[index]);
        }
        if (!hasTrail) FinishUnlocking(domainBtnArray[index]);
    }

    void SendTrail(Button from, Button to)
    {
        var trail = EngineUtils.AddChild(Object, trailPrefab);
        trail.Transform.Position = from.Transform.Position;
        var goal = to.Transform.Position;
        ITweenHelper.MoveTo(trail, goal.x, goal.y, goal.z, trailTweenTime, () =>
        {
            FinishUnlocking(to);
            SceneObject.Destroy(trail);
        }, Ease.OutCubic, "", local: false);
    }

    void FinishUnlocking(Button button)
    {
        domainCircleObject.Transform.Position = button.Transform.Position;
        domainCircleObject.SetActive(true);
        domainCircleObject.Get<ClipPlayer>()!.Play();
        _onUnlockDomainDelegate?.Invoke();
        InvalidView();
    }
}
