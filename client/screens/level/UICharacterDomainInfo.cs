using System;
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>What a domain does and costs, and the button that unlocks it.</summary>
public sealed class UICharacterDomainInfo : IUIBase
{
    public Label domainNameText = null!, domainResText = null!, domainDescText = null!;
    public Button unlockBtn = null!;

    KZCharacterData _characterData = null!;
    SDDomain? _domain;
    Action? _onUnlockDelegate;

    /// <param name="onUnlock">Called once the domain has been paid for.</param>
    public void Set(KZCharacterData characterData, SDDomain domain, Action? onUnlock)
    {
        _characterData = characterData;
        _domain = domain;
        _onUnlockDelegate = onUnlock;
        UpdateView();
    }

    [Message]
    public void OnClickUnlock()
    {
        // Tested again, because two clicks can come in one frame.
        if (_domain is null || !UICharacterDomain.CanUnlock(_characterData.runtimeData, _domain)) return;
        if (KZLocalData.bagCurrency.lCoin < _domain.Value)
        {
            UIAlert.ShowSingle(LocalizationHelper.GetLocalDict("_MONEY_NOTENOUGH"), UIAlert.AlertType.OneButton);
            return;
        }
        KZLocalData.bagCurrency.AddCoin(-_domain.Value);
        var runData = _characterData.runtimeData;
        int hp = runData.iCurHp;
        KZInPortalProcess.AddBattleDomain(runData, _domain.ID, isUnlock: true);
        runData.KeepLife(hp);
        // The party was saved with the domain already, but with the HP from before this correction.
        KZDataModelMgr.getInstance.CharacterModel.NotifyDataChange();
        _onUnlockDelegate?.Invoke();
        CloseMe();
    }

    [Message] public void OnClickCancel() => CloseMe();

    protected override void UpdateView()
    {
        base.UpdateView();
        if (_domain is null) return;
        domainNameText.Text = _domain.Name;
        domainResText.Text = $"{_domain.Value}";
        domainDescText.Text = _domain.Intro;
        unlockBtn.Object.SetActive(UICharacterDomain.CanUnlock(_characterData.runtimeData, _domain));
    }
}
