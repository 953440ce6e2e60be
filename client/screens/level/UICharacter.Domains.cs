/*
 * Fills the domain slots from the member's row and opens one page at a time under the domain
 * subpage. ShowDomainPages runs on each redraw and fills _domainPageArray, which OnClickDomainPage
 * then reads, so the redraw has to come first when the member changes.
 */
using Engine;
using Engine.UI;

namespace KZ;

// The domain pages of the shown member.
public sealed partial class UICharacter
{
    const int DomainImageNum = 3;

    public Image[] domainImageArray = [];
    public SceneObject[] domainLockArray = [];

    readonly SDDomainPage?[] _domainPageArray = new SDDomainPage?[DomainImageNum];
    UICharacterDomain? _UIDomainPage;

    [Message]
    public void OnClickDomainPage(int index)
    {
        // The old page goes before the slot is checked, so choosing a locked slot leaves none
        // open.
        if (_UIDomainPage) SceneObject.DestroyNow(_UIDomainPage.Object);
        _UIDomainPage = null;
        if (_domainPageArray[index] is not { } page) return;
        var template = ResourcesLoad.LoadObject(page.Background) as SceneObject;
        _UIDomainPage = EngineUtils.AddChild(subpageObjectArray[DomainSubpage], template).Get<UICharacterDomain>();
        if (_UIDomainPage) _UIDomainPage.Set(Current, page, InvalidView);
        else Logger.LogErr($"{nameof(SDDomainPage)} {page.ID}: its background {page.Background} is no {nameof(UICharacterDomain)}");
    }

    void ShowDomainPages(KZCharacterRunData runData)
    {
        var ids = ConvertHelper.AToStrArray(runData.sdCharacter?.Domains ?? "");
        for (var i = 0; i < DomainImageNum; i++)
        {
            // With two ids, the third slot gets null and shows its lock; ids after the third are
            // ignored.
            var id = i < ids.Length ? ids[i] : null;
            var page = SDHelper.GetSDIsZeroString(id) ? null : SDDomainPage.GetElement(id).OrLog(id);
            _domainPageArray[i] = page;
            domainImageArray[i].Enabled = page is not null;
            domainLockArray[i].SetActive(page is null);
            if (page is not null) domainImageArray[i].Sprite = ItemIcon.Of(page);
        }

        var hasDomains = _domainPageArray[0] is not null;
        SetUsable(subpageToggleArray[DomainSubpage], hasDomains);
        // Moves to the info subpage, so that a member without a first domain isn't left on a
        // disabled one.
        if (!hasDomains && subpageToggleArray[DomainSubpage].Value) subpageToggleArray[InfoSubpage].Value = true;
    }
}
