using System.Linq;
using Engine;
using Veltra.Framework;
using Xunit;

namespace Tests.client.ui.dormant;

public sealed class BindableTests
{
    [Fact]
    public void Controls_carry_the_notes_of_their_template()
    {
        using var content = new TemporaryContent
        {
            ["templates/Resources/Form.prefab"] = """
                <Object>
                  <Object name="1"><VeltraButton m_ParamName="a" m_OnClickListener="tap"/></Object>
                  <Object name="2"><VeltraImage m_ParamName="b" m_Data="x"/></Object>
                  <Object name="3"><VeltraSlider m_ParamName="c" m_Data="y" m_Denominator="100"/></Object>
                  <Object name="4"><VeltraText m_ParamName="d" m_Data="z" m_NeedPostProcess="true"/></Object>
                  <Object name="5"><VeltraTableView m_ParamName="e" m_Data="list" m_TwoWayBind="true"/></Object>
                </Object>
                """,
        };
        content.Pack();
        using var game = new TestGame(options => options with { Package = content.Package });
        var form = SceneObject.Copy((SceneObject)Resources.Load("Form", typeof(SceneObject))!);
        var controls = form.GetAllBelow<IBindable>().Select(control => $"{control.paramName}:{control.data}");
        Assert.Equal("a: b:x c:y d:z e:list", string.Join(' ', controls));
    }
}
